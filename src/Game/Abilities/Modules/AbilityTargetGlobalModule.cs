/*
 * Filters and sorts the fighters within range, then cuts the list to the limit, so the sort order
 * decides who is left out.
 */
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Targets every valid fighter in range, whatever the initial target is.</summary>
public sealed class AbilityTargetGlobalModule : AbilityTargetModule
{
    /// <summary>
    /// Keeps the same cap as GetTargets: a limit of 3 makes 5 present count as 3, and a limit of 0
    /// caps nothing.
    /// </summary>
    public override int CountReached(int present) => _limitTargets && _maxTargets > 0 ? Math.Min(_maxTargets, present) : present;

    public override BaseStats[] GetTargets(BaseStats? target)
    {
        var targets = FilterAndSortTargets(GetAllTargets(useDistanceCheck: true));
        // Without the check against Count, a short list would give RemoveRange a negative count,
        // which throws.
        if (_limitTargets && _maxTargets > 0 && _maxTargets < targets.Count) targets.RemoveRange(_maxTargets, targets.Count - _maxTargets);
        return Choose(targets);
    }
}
