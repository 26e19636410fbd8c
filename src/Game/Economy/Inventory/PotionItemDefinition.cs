using Engine.Values;
using Talvik.Abilities;
using Talvik.Potions;

namespace Talvik.Inventory;

/// <summary>A potion: an item that can be drunk in a fight.</summary>
public sealed class PotionItemDefinition : InventoryItemDefinition
{
    public PotionType? PotionType;

    /// <summary>The ability that drinking the potion casts.</summary>
    public Ability? Ability;

    public Colour TypeColour => PotionType?.Colour ?? Colour.White;
}
