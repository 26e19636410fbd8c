/*
 * Mirrors the popup model of the tutorial service: each value that arrives becomes Model, and that
 * change shows or hides the view. The button only calls the model's DismissClicked and does not
 * hide anything itself.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>The farewell of the finger after the first lessons.</summary>
public sealed class PostFtuePopupViewModel : AbstractViewModel<PostFtuePopupModel>
{
    [Authored(Required = true)] private Button _dismissButton = null!;

    [Inject] private readonly FtueService _ftueService = null!;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, static model => model.DismissClicked);
        Keep(_ftueService.ObservePostFtuePopupModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged() => ShowOrHide();
}
