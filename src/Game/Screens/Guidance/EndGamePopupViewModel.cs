/*
 * Shows a plain notice while FtueService supplies a model for it. The dismiss button and the
 * background button both run the model's DismissClicked; this class does not hide the popup itself
 * on a click, but waits for the model to change.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>Says that this part of the world is not there yet.</summary>
public sealed class EndGamePopupViewModel : AbstractViewModel<EndGamePopupModel>
{
    [Authored(Required = true)] private Button _dismissButton = null!;
    [Authored(Required = true)] private Button _backgroundButton = null!;

    [Inject] private readonly FtueService _ftueService = null!;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, static model => model.DismissClicked);
        OnClick(_backgroundButton, static model => model.DismissClicked);
        Keep(_ftueService.ObserveEndGamePopupModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged() => ShowOrHide();
}
