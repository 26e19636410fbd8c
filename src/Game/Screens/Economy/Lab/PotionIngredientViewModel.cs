using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Potions;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>An ingredient of the chosen recipe: how many are held, and how many needed.</summary>
public sealed class PotionIngredientViewModel : AbstractViewModel<PotionIngredientModel>
{
    [Authored(Required = true)] private Image _ingredientIcon = null!;
    [Authored(Required = true)] private Label _ingredientName = null!;
    [Authored(Required = true)] private Label _costText = null!;

    /// <summary>Takes the colour that tells whether there is enough, in place of the number.</summary>
    [Authored] private Graphic? _ground;
    [Authored] private Colour _affordableColour = Colour.White;
    [Authored] private Colour _notAffordableColour = Colour.White;

    protected override void OnModelChanged()
    {
        if (Model is not { } item) return;

        (_ingredientIcon.Sprite, _ingredientName.Text) = (item.Icon, item.Name);
        _costText.Text = $"{item.CurrentQuantity}/{item.RequiredQuantity}";
        (_ground ?? _costText).Colour = item.CurrentQuantity < item.RequiredQuantity ? _notAffordableColour : _affordableColour;
    }
}

public sealed class PotionIngredientPoolViewModel : ViewModelPool<PotionIngredientModel>;
