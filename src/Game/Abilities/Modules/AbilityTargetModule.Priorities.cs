using Engine.Injection;
using Engine.Loop;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

// Automatic targeting: every priority scores each candidate, and the highest sum wins.
public partial class AbilityTargetModule
{
    /// <summary>The second outweighs all other scores together, but for random ones.</summary>
    private const float PreferredScore = 10, DecisiveScore = 1e6f;

    private static readonly Comparison<TargetWeighting> BestFirst = static (a, b) =>
        a.Score == b.Score ? a.Index.CompareTo(b.Index) : b.Score.CompareTo(a.Score);

    [Inject] private readonly StatusEffectComboDatabase _statusEffectComboDatabase = null!;

    private readonly List<TargetWeighting> _weightings = [];
    private bool _useComboTargeting;
    private Vector3 _casterPosition;

    /// <summary>The best target in range, or none.</summary>
    public BaseStats? CheckForTarget()
    {
        _candidates.Clear();
        GetAllTargets(useDistanceCheck: true, _candidates);
        return FindBestTarget(_candidates);
    }

    /// <summary>A new list of the targets, the best first.</summary>
    public List<BaseStats> FilterAndSortTargets(List<BaseStats> targetsInRange)
    {
        _weightings.Clear();
        _casterPosition = AbilitySource.Transform.Position;
        for (int i = 0; i < targetsInRange.Count; i++)
            if (IsAccepted(targetsInRange[i], targetsInRange, out float score))
                _weightings.Add(new TargetWeighting(targetsInRange[i], i, score));
        _weightings.Sort(BestFirst);
        return _weightings.ConvertAll(static weighting => weighting.Target);
    }

    /// <summary>The best of the targets, or none. It allocates nothing, since controllers ask in every frame.</summary>
    public BaseStats? FindBestTarget(List<BaseStats> targetsInRange)
    {
        BaseStats? best = null;
        float most = 0;
        _casterPosition = AbilitySource.Transform.Position;
        foreach (var target in targetsInRange)
            if (IsAccepted(target, targetsInRange, out float score) && (best == null || score > most)) (best, most) = (target, score);
        return best;
    }

    /// <summary>How many others an ability that lands on this one would reach.</summary>
    public float CalculateClumpScore(BaseStats testTarget, IReadOnlyList<BaseStats> targets)
    {
        float reach = BaseAbility.ShapeSecondarySize;
        var centre = testTarget.Transform.Position;
        int count = 0;
        for (int i = 0; i < targets.Count; i++)
            if (targets[i] != testTarget && Vector3.DistanceSquared(targets[i].Transform.Position, centre) <= reach * reach) count++;
        return count;
    }

    /// <summary>
    /// Sums the target's scores. A card that answers great blows goes first of all to whoever winds up the next one, or whom it would heal
    /// in time. A single candidate is not scored, so strict targeting refuses it.
    /// </summary>
    private bool IsAccepted(BaseStats target, List<BaseStats> targets, out float score)
    {
        score = 0;
        if (targets.Count > 1)
        {
            score = DecisiveScore
                * (GreatBlows.AwaitsHealing(target, BaseAbility, _combatService) ? 1 : GreatBlows.UrgencyOf(target, BaseAbility));
            foreach (var priority in _targetPriortyList)
            {
                float points = priority == AutoTargetPriority.Combo && !_useComboTargeting ? 0 : Score(priority, target, targets);
                if (!float.IsNaN(points)) score += points;
            }
        }
        return !_strictTargeting || score > 0;
    }

    private float Score(AutoTargetPriority priority, BaseStats target, List<BaseStats> targets) => priority switch
    {
        AutoTargetPriority.MostObvious => Obviousness(target.Transform.Position),
        AutoTargetPriority.MostWounded => target.IsMended ? 0 : 1 - target.Health / target.GetStatValue(Stat.MaxHealth),
        AutoTargetPriority.LowestHealth => -target.Health,
        AutoTargetPriority.HighestHealth => target.Health,
        AutoTargetPriority.MostTargets => CalculateClumpScore(target, targets),
        AutoTargetPriority.EntityTags => target.HasAnyEntityTag(_priorityEntityTags) ? 1 : 0,
        AutoTargetPriority.Closest => 1 / DistanceSquared(target),
        AutoTargetPriority.Furthest => DistanceSquared(target),
        AutoTargetPriority.Combo => SetsOffCombo(target) ? PreferredScore : 0,
        AutoTargetPriority.Random => GameRandom.Between(0, float.MaxValue),
        AutoTargetPriority.ElementalType => target.Type != null && _priorityElementalTypes.Contains(target.Type) ? PreferredScore : 0,
        AutoTargetPriority.Open => GreatBlows.StrikesOpen(BaseAbility, target, _combatService) ? DecisiveScore : 0,
        AutoTargetPriority.MostToTake => PreferredScore * ShareInReach(target, targets),
        AutoTargetPriority.LastCard => LastCardOf(target.ComponentCache.GetCachedComponent<AbilitySet>()),
        _ => float.MinValue,
    };

    /// <summary>
    /// Of all the health that is left, what an ability that lands on this one could take. Where somebody leads the fight, only they count.
    /// </summary>
    private float ShareInReach(BaseStats target, List<BaseStats> targets)
    {
        float all = 0, reached = 0;
        foreach (var other in targets)
        {
            all += other.Health;
            if (other != target && !GreatBlows.IsBeside(target, other, BaseAbility)) continue;
            if (EnemyConfig.Of(other) is { LeadsFight: true }) return 1;
            reached += other.Health;
        }
        return all > 0 ? reached / all : 0;
    }

    /// <returns>When they played it; 0 for whoever has played none.</returns>
    private static float LastCardOf(AbilitySet? hero) =>
        (float)Math.Max(0, Math.Max(hero?.UsualCard?.BegunAt ?? 0, hero?.Supercharge?.BegunAt ?? 0));

    /// <summary>Blends how straight ahead the position lies with how near it is.</summary>
    private float Obviousness(Vector3 position)
    {
        var place = AbilitySource.AbilitySetTransform;
        var way = position - place.Position;
        float ahead = Math.Clamp(Vector3.Dot(place.Forward, way.SafeNormalise()), 0, 1);
        float near = 1 - way.Length() / _maxRange;
        return float.Lerp(ahead, near, Math.Clamp(_targetPriorityLerpFactor, 0, 1));
    }

    private float DistanceSquared(BaseStats target) => Vector3.DistanceSquared(_casterPosition, target.Transform.Position);

    private bool SetsOffCombo(BaseStats target) => _statusEffectComboDatabase.Find(AbilitySource.Stats?.Type, target.StatusEffects) != null;

    /// <param name="Index">The index among the candidates, which decides between equal scores.</param>
    private readonly record struct TargetWeighting(BaseStats Target, int Index, float Score);
}
