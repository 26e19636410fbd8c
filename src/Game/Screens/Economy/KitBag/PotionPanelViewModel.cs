/*
 * Shows a kit bag pocket in one of three layouts, chosen from two flags of the model, and passes
 * clicks to the model while a potion is in it.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Potions;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>A pocket of the kit bag: locked, empty or filled.</summary>
public sealed class PotionPanelViewModel : AbstractViewModel<PotionPanelModel>
{
    [Authored(Required = true)] private SceneObject _emptyLayout = null!;
    [Authored(Required = true)] private SceneObject _lockedLayout = null!;
    [Authored(Required = true)] private SceneObject _potionLayout = null!;
    [Authored] private SceneObject? _highlightOverlay;
    [Authored(Required = true)] private Image _icon = null!;

    /// <summary>Takes the colour of the potion's type.</summary>
    [Authored(Required = true)] private Image _background = null!;
    [Authored(Required = true)] private Label _quantity = null!;
    [Authored(Required = true)] private Button _button = null!;

    protected override void OnStarted() => OnClick(_button, model => model.OnClicked);

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;

        // Exactly one of the three layouts is on. Locked wins over the rest: a locked pocket shows
        // neither the empty nor the potion layout, whatever IsEmpty says.
        _lockedLayout.Active = !Model.IsUnlocked;
        _emptyLayout.Active = Model.IsUnlocked && Model.IsEmpty;
        _potionLayout.Active = Model.IsUnlocked && !Model.IsEmpty;
        _button.Enabled = _potionLayout.Active;
        // An empty pocket can be highlighted too, but a locked one can't.
        _highlightOverlay?.Active = Model.IsUnlocked && Model.Highlight;
        // Icon, colour and quantity are read for a filled pocket alone; otherwise the old values
        // stay in the hidden layout.
        if (_potionLayout.Active) (_icon.Sprite, _background.Colour, _quantity.Text) = (Model.Icon, Model.Colour, $"x{Model.Quantity}");
    }
}
