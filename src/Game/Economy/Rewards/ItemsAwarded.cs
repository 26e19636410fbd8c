using Talvik.Abilities;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Quests;
using Talvik.Roster;

namespace Talvik.Rewards;

/// <summary>What an award has changed.</summary>
public sealed class ItemsAwarded
{
    /// <summary>The total of each item, in the order in which they first came.</summary>
    public OrderedDictionary<InventoryItemDefinition, int> InventoryItemsAdded = [];

    /// <summary>One for each hero who got tokens, the most exciting first.</summary>
    public List<(CharacterConfig Character, CharacterStateChange Change)> CharacterStatesChanged = [];
    public List<SummonAbility> SummonsUnlocked = [];
    public PlayerXpChange PlayerXp;
    public List<PotionRecipe> RecipesUnlocked = [];

    /// <summary>The quest that has counted some of the items, if any has, and its progress before and after.</summary>
    public (RealmQuest Quest, float Before, float After)? Counted;
}

public readonly record struct CharacterStateChange(CharacterState PreviousState, CharacterState NewState)
{
    public bool NewlyUnlocked => !PreviousState.Unlocked && NewState.Unlocked;

    /// <summary>What is left of the new tokens once they have unlocked somebody.</summary>
    public int Tokens => NewState.Tokens - PreviousState.Tokens;
}

/// <summary>The player's experience before and after an award, each counted within its level.</summary>
public record struct PlayerXpChange(int XpAwarded, int PreviousXp, int PreviousLevel, int NewXp, int NewLevel);
