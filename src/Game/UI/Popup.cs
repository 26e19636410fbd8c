using Engine.Content;
using Engine.Ui;

namespace Talvik.UI;

/// <summary>A popup that can only be dismissed. A derived one subscribes to its models after the base has started.</summary>
public class Popup : AbstractViewModel<PopupModel>
{
    [Authored] private Button? _dismissButton;

    /// <summary>A button that fills the screen behind the popup.</summary>
    [Authored] private Button? _dimmer;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.OnDismissClicked);
        OnClick(_dimmer, model => model.OnDismissClicked);
    }

    protected override void OnModelChanged() => ShowOrHide();
}
