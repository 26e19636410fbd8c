using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Concerns everybody in range who is a valid target, wherever it is aimed at.</summary>
public sealed class AbilityTargetGlobalModule : AbilityTargetModule
{
    public override BaseStats[] GetTargets(BaseStats? target)
    {
        var targets = FilterAndSortTargets(GetAllTargets(useDistanceCheck: true));
        if (_limitTargets && _maxTargets > 0 && _maxTargets < targets.Count) targets.RemoveRange(_maxTargets, targets.Count - _maxTargets);
        return Choose(targets);
    }
}
