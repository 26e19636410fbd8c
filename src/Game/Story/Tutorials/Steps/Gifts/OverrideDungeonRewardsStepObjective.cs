/*
 * Passes the authored loot table to the dungeon service and completes in the same call, without
 * waiting for the realm to be cleared.
 */
using Engine.Content;
using Talvik.Loot;
using Talvik.Run;

namespace Talvik.Tutorials;

/// <summary>Decides what the present realm gives for being cleared.</summary>
public sealed class OverrideDungeonRewardsStepObjective : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private LootTableDefinition _completionRewards = null!;

    public override void Initialize()
    {
        base.Initialize();
        Container.Resolve<DungeonService>().OverrideDungeonRewards(_completionRewards);
        Complete();
    }
}
