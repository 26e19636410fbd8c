using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Quests;
using Talvik.Roster;

namespace Talvik.Rewards;

/// <summary>One tile of a summary: an item, the tokens of a hero, or a summon.</summary>
public sealed class RewardItemModel : TokenProgress
{
    internal const string ForQuest = "for the quest";

    private static readonly Colour NoRarity = new(0.5f, 0.5f, 0.5f);

    /// <summary>The tile's position in the summary, from 0. Later tiles come later.</summary>
    public int RewardIndex;

    /// <summary>It counts most of a long list, and is shown larger.</summary>
    public bool IsGreatest;
    public RewardLayout Layout = RewardLayout.Item;
    public RewardIconType IconType;
    public Sprite? Icon;
    public Colour? RarityColour;
    public int Quantity;
    public ElementIconModel? Element;

    /// <summary>The hero was unlocked before this award.</summary>
    public bool Unlocked;

    /// <summary>The hero is marked as ready for their next rank or level, whatever their tokens say.</summary>
    public bool IsCalled;

    /// <summary>What whoever is called can do now. A tile is no button, and does not ask for it.</summary>
    public string Call = "Can rank up";

    /// <summary>The hero has just said hello on a screen of their own: nobody turns into a shadow again.</summary>
    public bool IsIntroduced;

    /// <summary>It lies in the bag until the run ends, and only then does whoever joins say hello.</summary>
    public bool IsSecret;

    /// <summary>The level, counted from 0.</summary>
    public int Level;
    public string Name = "";

    /// <summary>Stands for the name of a hero who is not found yet.</summary>
    public string Guess = "";

    /// <summary>Whoever is still to be found stays a secret, by name and face. Whom this award brings has just said hello.</summary>
    public bool IsStranger => Layout == RewardLayout.Character && !Unlocked && (IsSecret || FillAt(1) < 1);

    public string ShownName => IsStranger ? Guess : Name;

    /// <summary>What an item is good for, or what a summon does as it comes.</summary>
    public string Use = "";

    /// <summary>What the item leads to. It says the same as a picture, and takes the place of the words.</summary>
    public Sprite? Goal;

    public int PowerLevel;
    public Action? OnClicked;

    /// <summary>
    /// How much it matters among others: whoever or whatever is new, and pieces of the story, then what lets somebody grow at once, then who is
    /// closest to joining, then who got most.
    /// </summary>
    public float Worth => this switch
    {
        { Layout: RewardLayout.Character, Unlocked: false } when FillAt(1) >= 1 => 6,
        { Layout: RewardLayout.Summon } => 5,
        { IsUnique: true } => 4,
        { IsCalled: true } => 3,
        { CanRankUp: true } => 2,
        { Layout: RewardLayout.Character, Unlocked: false } => 1 + FillAt(1),
        { Layout: RewardLayout.Character } => 1 - 1f / (1 + GainedTokens),
        _ => 0,
    };

    /// <summary>Nobody has had it before.</summary>
    public bool IsNews => Worth >= 4;

    /// <summary>What the bar says. Where as many tokens again would do for the next rank, that counts more than how many there are.</summary>
    /// <param name="progress">How far the animation has come, from 0 to 1.</param>
    public string BarTextAt(float progress)
    {
        if (progress < 1) return CanRankUp && TokensAt(progress) >= NextRankCost ? Call : TextAt(progress);
        int missing = NextRankCost - CurrentTokens;
        return CanRankUp || IsCalled ? Call
            : HasNextRank && missing > 0 && missing <= GainedTokens ? $"{missing} to rank up"
            : TextAt(progress);
    }

    private bool HasNextRank => Layout == RewardLayout.Character && Unlocked && !IsMaxRank;

    /// <summary>By tokens alone.</summary>
    private bool CanRankUp => HasNextRank && CurrentTokens >= NextRankCost;

    /// <summary>There is only one of it.</summary>
    private bool IsUnique { get; }

    public RewardItemModel(InventoryItemDefinition item, int quantity)
    {
        (Icon, RarityColour, Name, Use) = (item.Icon, item.Rarity?.Colour ?? NoRarity, item.NameOf(quantity), item.Use);
        IsUnique = item.Type == InventoryItemType.Items;
        Quantity = IsUnique ? 0 : quantity; // nobody counts to one
    }

    public RewardItemModel(CharacterConfig character, CharacterState previousState, CharacterState newState)
        : base(character, previousState, newState)
    {
        (Layout, Icon, Element) = (RewardLayout.Character, character.Icon, new ElementIconModel(character.StatsConfig?.Type));
        (Name, Guess, Unlocked) = (character.Name, character.Guess, previousState.Unlocked);
        var shown = Unlocked ? previousState : newState; // a newcomer may join with more than the first level
        (Level, PowerLevel) = (shown.Level, character.GetPowerLevel(shown));
    }

    public RewardItemModel(SummonAbility summon)
    {
        var module = summon.SummonModule;
        (Layout, Icon, Element) = (RewardLayout.Summon, module?.SummonIcon, new ElementIconModel(module?.DamageType));
        (Name, Level, Use) = (module?.SummonName ?? "", module?.SummonLevel ?? 0, module?.FirstDeed ?? "");
    }

    public RewardItemModel(PlayerXpChange change, RewardIconAssets assets)
    {
        var xp = assets.GetRewardAssets(RewardIconType.PlayerXp);
        (IconType, Name, RarityColour, Quantity) =
            (RewardIconType.PlayerXp, xp?.Name ?? "", xp?.Rarity?.Colour ?? NoRarity, change.XpAwarded);
    }

    public RewardItemModel(PotionRecipe recipe) =>
        (Icon, RarityColour, Name, IsUnique) = (recipe.Icon, recipe.Result.Rarity?.Colour ?? NoRarity, recipe.Name + " Recipe", true);

    public RewardItemModel(DungeonTheme theme) => (Icon, Name) = (theme.Icon, theme.Name);

    /// <summary>The item brings something closer that the player wants, and its bar tells how far that is.</summary>
    public void Lead(string purpose, int before, int after, int needed) =>
        (Use, PreviousTokens, CurrentTokens, NextRankCost) = (purpose, before, after, needed);

    /// <summary>A quest counts the item, and no more of it than it asks for.</summary>
    public void Lead(RealmQuest quest, float before, float after) =>
        Lead(ForQuest, (int)before, (int)Math.Min(after, quest.TargetValue), (int)quest.TargetValue);

    public enum RewardLayout
    {
        Character = 0,
        Summon = 1,
        Item = 2,
    }
}
