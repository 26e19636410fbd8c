using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The chart of who beats whom.</summary>
public sealed class ElementInfoPopupViewModel : AbstractViewModel<ElementInfoPopupModel>
{
    [Authored(Required = true)] private Button _dismissButton = null!;

    [Inject] private readonly SquadService _squadService = null!;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.OnDismissClicked);
        Keep(_squadService.ObserveElementInfoPopupModel().Subscribe(model => Model = model));
    }

    /// <summary>A chart left open at the end of a run must not stand in the hub afterwards.</summary>
    protected override void OnDestroyed() => Model?.OnDismissClicked?.Invoke();

    protected override void OnModelChanged() => ShowOrHide();
}
