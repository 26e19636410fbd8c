using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Tween;
using Talvik.Inventory;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

// The hero's level and rank, and what the next ones cost.
public sealed partial class CharacterUpgradeScreenViewModel
{
    [Authored(Required = true)] private Label _levelText = null!;
    [Authored(Required = true)] private Button _levelUpButton = null!;

    /// <summary>The words on the level-up button, with their colours at the cap and below it.</summary>
    [Authored(Required = true)] private Label _levelUpText = null!;
    [Authored] private Colour _levelCapColour = Colour.White;
    [Authored] private Colour _upgradeColour = Colour.White;

    /// <summary>What the next level gives, beside its price, or what is missing for it.</summary>
    [Authored(Required = true)] private Label _levelUpGain = null!;

    /// <summary>Shown while the next level can be paid.</summary>
    [Authored] private SceneObject? _levelUpOverlay;

    /// <summary>The price of the next level. It is hidden at the cap, where it buys nothing.</summary>
    [Authored(Required = true)] private ItemCostPoolViewModel _levelUpCost = null!;

    /// <summary>How many the player holds of each item of that price, and of the item that stands in for tokens.</summary>
    [Authored(Required = true)] private ItemQuantityPoolViewModel _itemTotals = null!;
    [Authored(Required = true)] private ItemQuantityViewModel _alternativeRankItemTotal = null!;

    /// <summary>All that is about ranks. Newcomers have none of it yet.</summary>
    [Authored] private SceneObject[] _rankParts = [];
    [Authored(Required = true)] private RankPipPoolViewModel _rankPips = null!;
    [Authored(Required = true)] private Button _rankUpButton = null!;

    /// <summary>Is shown and plays while the next rank can be paid.</summary>
    [Authored(Required = true)] private AbstractTweener _rankUpOverlay = null!;

    /// <summary>Replaces the count of tokens while the next rank can be paid.</summary>
    [Authored(Required = true)] private Label _rankUpText = null!;
    [Authored(Required = true)] private Label _tokenText = null!;

    /// <summary>The hero's own tokens, with the bar's colours before the next rank can be paid and after.</summary>
    [Authored(Required = true)] private Image _tokenProgressBar = null!;
    [Authored] private Colour _progressBarColour = Colour.White;
    [Authored] private Colour _rankUpBarColour = Colour.White;

    /// <summary>The tokens together with the items that stand in for the missing ones.</summary>
    [Authored(Required = true)] private Image _alternativeTokenProgressBar = null!;

    /// <summary>Lies over the bar and holds the marker, which counts those items.</summary>
    [Authored(Required = true)] private SceneObject _alternativeTokenContainer = null!;
    [Authored(Required = true)] private SceneObject _alternativeTokenMarker = null!;
    [Authored(Required = true)] private Image _alternativeTokenMarkerImage = null!;
    [Authored(Required = true)] private Label _alternativeTokenText = null!;

    private void ShowLevel(CharacterUpgradeScreenModel model)
    {
        int level = model.Character.Level;
        bool belowCap = level < model.LevelCap;
        _levelText.Text = $"{level + 1}/{model.LevelCap + 1}";
        _levelUpText.Text = level >= model.MaxLevel ? "Max Level" : belowCap ? "Level Up" : "Increase Rank to break Level Cap";
        _levelUpText.Colour = belowCap ? _upgradeColour : _levelCapColour;
        _levelUpGain.ShowUnlessEmpty(belowCap ? model.MissingForLevelUp ?? model.LevelUpGain : "");
        _levelUpButton.Interactable = model.CanLevelUp;
        _levelUpOverlay?.Active = model.CanLevelUp;
        _levelUpCost.Model = model.LevelUpCost;
        _levelUpCost.Object.Active = belowCap;
        _itemTotals.Model = model.LevelUpCost
            .ConvertAll(static cost => new ItemQuantityModel { Icon = cost.Icon, IconType = cost.IconType, Quantity = cost.Owned });
    }

    private void ShowRank(CharacterUpgradeScreenModel model)
    {
        foreach (var part in _rankParts) part.Active = model.KnowsRanks;
        _rankPips.Model =
            [.. Enumerable.Range(0, model.MaxRank + 1).Select(rank => new RankPipModel { Active = model.Character.Rank >= rank })];
        _rankUpButton.Interactable = model.Character.Rank < model.MaxRank;
        _rankUpOverlay.Object.Active = _rankUpText.Object.Active = model.CallsForRankUp;
        _rankUpOverlay.Rewind();
        if (model.CallsForRankUp) _rankUpOverlay.Play();
        _tokenText.Object.Active = !model.CallsForRankUp;
        _tokenText.Text = model.NextRankCost == null ? "Max Rank" : $"{model.Tokens}/{model.NextRankCost}";

        int cost = model.NextRankCost ?? 0;
        _tokenProgressBar.FillAmount = model.CanRankUp ? 1 : TokenProgress.Share(model.Tokens, cost);
        _tokenProgressBar.Colour = model.CanRankUp ? _rankUpBarColour : _progressBarColour;

        var items = model.AlternativeRankUpItems;
        int used = Math.Max(0, Math.Min(items?.Quantity ?? 0, cost - model.Tokens));
        _alternativeTokenProgressBar.FillAmount = items == null ? 0 : TokenProgress.Share(model.Tokens + used, cost);
        _alternativeTokenContainer.Active = _alternativeRankItemTotal.Object.Active = items != null;
        if (items == null) return;
        _alternativeRankItemTotal.Model = items;
        _alternativeTokenText.Text = $"x{used}";
        _alternativeTokenMarkerImage.Sprite = items.Icon;
        _alternativeTokenMarker.Active = used > 0;
    }
}
