using Engine.Content;
using Talvik.Generation;
using Talvik.Run;

namespace Talvik.Tutorials;

/// <summary>Lets the quest of a realm's present level count as done.</summary>
public sealed class CheekyCompleteRealmQuestStep : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private DungeonInstanceDefinition _dungeon = null!;

    public override void Initialize()
    {
        base.Initialize();
        Container.Resolve<DungeonService>().DebugSetQuestProgress(_dungeon, float.MaxValue);
        Complete();
    }
}
