/*
 * Hands the authored loot table to the gacha service and completes in the same call, so the lesson
 * does not wait for a locker here.
 */
using Engine.Content;
using Talvik.Gacha;
using Talvik.Loot;

namespace Talvik.Tutorials;

/// <summary>Decides what the next locker holds, whichever it is.</summary>
public sealed class CheekyOverrideGachaTableStep : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private LootTableDefinition _lootTable = null!;

    public override void Initialize()
    {
        base.Initialize();
        Container.Resolve<GachaService>().OverrideNextLootTable(_lootTable);
        Complete();
    }
}
