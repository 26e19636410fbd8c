using Engine.Content;
using Talvik.Cutscenes;

namespace Talvik.Abilities;

/// <summary>The cutscene that introduces a summon before it appears.</summary>
public sealed class AbilitySummonCutsceneModule : AbilityCutsceneModule
{
    [Authored] private SummonCutsceneData _summonCutsceneData = new();

    public override BaseCutsceneData CutsceneData => _summonCutsceneData;
}
