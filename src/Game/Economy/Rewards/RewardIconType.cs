namespace Talvik.Rewards;

/// <summary>Whose picture a reward shows: its own, or that of all rewards of its kind.</summary>
public enum RewardIconType
{
    Custom = 0,
    CharacterToken = 1,
    PlayerXp = 2,
    PotionRecipe = 3,
    Summon = 4,
    ItemTable = 5,
    PotionIngredient = 6,
}
