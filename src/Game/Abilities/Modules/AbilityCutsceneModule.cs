using Talvik.Cutscenes;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A short scene before a cast. This plain one shows nothing.</summary>
public class AbilityCutsceneModule : AbilityModule
{
    public virtual BaseCutsceneData CutsceneData => new();

    public override void Activate(BaseStats[] targets)
    {
    }

    public override void Cancel()
    {
    }
}
