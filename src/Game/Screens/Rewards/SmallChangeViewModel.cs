using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Text;
using Talvik.Rewards;
using Talvik.UI;

namespace Talvik.Screens.Rewards;

/// <summary>A lesser thing of a long summary: its picture, how many there are, and its name. The chests have told the rest.</summary>
public sealed class SmallChangeViewModel : AbstractViewModel<RewardItemModel>
{
    [Authored(Required = true)] private Image _icon = null!;
    [Authored(Required = true)] private Label _text = null!, _name = null!;

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _icon.Sprite = _rewardIconAssets.GetIcon(model.IconType, model.Icon);
        _icon.Colour = model.IsStranger ? Colour.Black : Colour.White;
        bool isHero = model.Layout == RewardItemModel.RewardLayout.Character;
        _name.Text = isHero && !model.IsStranger ? $"{model.Name} tokens" : model.ShownName;
        _text.Text = NumberTexts.Of(isHero ? model.GainedTokens : model.Quantity);
    }
}
