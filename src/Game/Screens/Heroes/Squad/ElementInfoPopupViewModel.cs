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
    [Inject] private readonly UIService _uiService = null!;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.OnDismissClicked);
        Keep(_squadService.ObserveElementInfoPopupModel().Subscribe(model => Model = model));
        Keep(_uiService.ObservePlayerHudHidden().Subscribe(_ => Close()));
    }

    /// <summary>A chart left open when the run was given up must not stand in the college afterwards.</summary>
    protected override void OnDestroyed() => Close();

    protected override void OnModelChanged() => ShowOrHide();

    private void Close() => Model?.OnDismissClicked?.Invoke();
}
