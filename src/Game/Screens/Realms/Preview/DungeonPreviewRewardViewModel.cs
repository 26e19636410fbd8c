using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Talvik.Rewards;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Realms;

/// <summary>A find of a side path, with a word for its chance.</summary>
public sealed class DungeonPreviewRewardViewModel : AbstractViewModel<DungeonPreviewRewardModel>
{
    /// <summary>Each word serves from its chance upwards. One of them should begin at 0.</summary>
    [Authored(Required = true)] private ChanceLabel[] _chanceLabels = [];
    [Authored(Required = true)] private Label _text = null!;
    [Authored(Required = true)] private Image _icon = null!;

    /// <summary>Takes the icon's position for the tokens of one hero.</summary>
    [Authored(Required = true)] private Image _hero = null!;
    [Authored(Required = true)] private Image _background = null!;

    /// <summary>The tile of a find that has no rarity.</summary>
    [Authored] private Sprite? _plainBackground;

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _text.Text = _chanceLabels.Where(label => label.Chance <= model.Chance).MaxBy(static label => label.Chance)?.Label ?? "";
        _icon.Sprite = _rewardIconAssets.GetIcon(model.Type, model.Icon);
        _icon.Object.Active = model.Hero == null;
        _hero.Object.Active = model.Hero != null;
        _hero.Sprite = model.Hero;
        _background.Sprite = model.Background ?? _plainBackground;
    }

    public sealed class ChanceLabel
    {
        public float Chance;
        public string Label = "";
    }
}

public sealed class DungeonPreviewRewardPoolViewModel : ViewModelPool<DungeonPreviewRewardModel>;
