/*
 * Shows a single reward with its icon, amount, name and use, then closes after a set time. The
 * base class is given the stream of item awards through Models, and Show fills the widgets from
 * one such model.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Rewards;

namespace Talvik.Screens.Rewards;

/// <summary>One reward jumps out of a parcel.</summary>
public sealed class ItemAwardScreenViewModel : RewardScreenViewModel<ItemAwardScreenModel>
{
    [Authored(Required = true)] private Image _icon = null!;
    [Authored(Required = true)] private Label _quantity = null!, _name = null!, _use = null!;

    /// <summary>Seconds until the screen leaves by itself.</summary>
    [Authored] private float _closeTime = 2;

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;

    protected override Observable<ItemAwardScreenModel?> Models(RewardService rewards) => rewards.ObserveItemAwardModel();

    protected override void Show(ItemAwardScreenModel model)
    {
        _icon.Sprite = _rewardIconAssets.GetIcon(model.Type, model.Icon);
        (_quantity.Text, _name.Text, _use.Text) = ($"+{model.Quantity}", model.Name, model.Use);
        // The countdown is requested with each model shown, so every award asks for its own
        // closing time.
        CloseAfter(_closeTime);
    }
}
