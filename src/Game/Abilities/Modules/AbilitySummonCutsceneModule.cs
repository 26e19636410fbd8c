using Engine.Content;
using Talvik.Cutscenes;

namespace Talvik.Abilities;

/// <summary>Shows who is called before they come.</summary>
public sealed class AbilitySummonCutsceneModule : AbilityCutsceneModule
{
    [Authored] private SummonCutsceneData _summonCutsceneData = new();

    public override BaseCutsceneData CutsceneData => _summonCutsceneData;
}
