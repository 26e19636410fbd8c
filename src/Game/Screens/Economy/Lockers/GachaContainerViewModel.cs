/*
 * Shows one paid locker with its name, icon and price, and offers a buy and a preview button.
 * OnModelChanged fills the view and allows buying only when the owned amount covers the cost; the
 * clicks run actions that the model supplies.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Gacha;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>A paid locker's door, with its price.</summary>
public sealed class GachaContainerViewModel : AbstractViewModel<GachaContainerModel>
{
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private Image _icon = null!;
    [Authored(Required = true)] private ItemCostViewModel _cost = null!;
    [Authored(Required = true)] private Button _buyButton = null!;
    [Authored(Required = true)] private Button _previewButton = null!;

    [Authored(Required = true)] private SecondThought _secondThought = null!;

    /// <summary>Shown on the first visit on which the locker stands in the hall.</summary>
    [Authored(Required = true)] private SceneObject _news = null!;

    public Button BuyButton => _buyButton;

    protected override void OnStarted()
    {
        // When the model asks first, a click must pass Confirm. Until it does, null takes the
        // place of OnBuy and nothing is bought.
        OnClick(_buyButton, model => !model.AsksFirst || _secondThought.Confirm() ? model.OnBuy : null);
        OnClick(_previewButton, model => model.OnPreview);
    }

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;

        (_name.Text, _icon.Sprite) = (model.Name, model.Icon);
        (_cost.ShowOwned, _cost.Model) = (model.ShowOwned, model.Cost);
        _news.Active = model.IsNew;
        // Drops a half-given confirmation, so that it cannot carry over to another locker or
        // price.
        _secondThought.Forget();
        _buyButton.Interactable = model.Cost.Owned >= model.Cost.Required;
    }
}

public sealed class GachaContainerPoolViewModel : ViewModelPool<GachaContainerModel>;
