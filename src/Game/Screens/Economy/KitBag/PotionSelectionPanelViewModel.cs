using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Potions;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>A kind of potion that the player owns, and how many of it stay at home.</summary>
public sealed class PotionSelectionPanelViewModel : AbstractViewModel<PotionSelectionPanelModel>
{
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private Label _quantity = null!;
    [Authored(Required = true)] private Image _icon = null!;

    /// <summary>Takes the colour of the potion's type.</summary>
    [Authored(Required = true)] private Image _background = null!;
    [Authored(Required = true)] private SceneObject _equippedOverlay = null!;
    [Authored] private SceneObject? _selectedOverlay;
    [Authored(Required = true)] private Button _viewButton = null!;
    [Authored(Required = true)] private Button _button = null!;

    /// <summary>Answers a click when no pocket is free for the potion.</summary>
    [Authored(Required = true)] private Refusal _refusal = null!;

    public Button Button => _button;

    protected override void OnStarted()
    {
        OnClick(_button, model => () => PackOrUnpack(model));
        OnClick(_viewButton, model => model.OnViewClicked);
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;

        (_name.Text, _quantity.Text) = (Model.Name, $"x{Model.Quantity}");
        (_icon.Sprite, _background.Colour) = (Model.Icon, Model.Colour);
        _equippedOverlay.Active = Model.IsEquipped;
        _button.Image?.Chosen = Model.IsEquipped;
        _selectedOverlay?.Active = Model.Selected;
    }

    private void PackOrUnpack(PotionSelectionPanelModel before)
    {
        before.OnClicked?.Invoke();
        if (Model?.IsEquipped == before.IsEquipped) _refusal.Refuse();
    }
}
