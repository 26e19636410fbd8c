using Engine.Content;
using Talvik.Loot;

namespace Talvik.Gacha;

/// <summary>A locker that costs nothing but a wait.</summary>
public sealed class TimedGachaContainerDefinition : GachaContainerDefinition
{
    /// <summary>Seconds from one opening until the next is possible.</summary>
    [Authored(Min = 0)] public int RechargeTime;

    /// <summary>What the very first opening draws from instead, so that it is one to remember.</summary>
    public LootTableDefinition? FirstLootTable;
}
