/*
 * Scores evenly spaced directions on the ground plane by the weighted mean of what each steer
 * makes of them, and returns the best. A round consists of AddSteer calls, then GetDesiredSteer,
 * then Clear, as CharacterMovement runs it. Clear also drops the cached target data, which holds
 * for the steerer's position at the time of the first lookup.
 */
using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Entities;

/// <summary>Finds the direction that suits several steers best, by trying directions all around.</summary>
public sealed class CombinedSteerBehaviour(Transform steerer)
{
    private readonly List<SteerData> _steerDatas = [];
    /// <summary>
    /// Holds the unit direction and the squared distance to each target, keyed by its exact
    /// position.
    /// </summary>
    private readonly Dictionary<Vector2, TargetData> _normalizedDistanceToTargetsCache = [];
    private readonly List<WeightedDirection> _lastCalculatedSteers = [];

    public Transform Steerer => steerer;
    public int SteerCount => _steerDatas.Count;

    /// <summary>The directions that were tried last.</summary>
    public IReadOnlyList<WeightedDirection> LastCalculatedSteers => _lastCalculatedSteers;

    public void AddSteer(SteerData steer) => _steerDatas.Add(steer);

    public TargetData GetTargetData(Vector3 target) => GetTargetData(target.ToVector2XZ());

    public TargetData GetTargetData(Vector2 target)
    {
        if (_normalizedDistanceToTargetsCache.TryGetValue(target, out var known)) return known;
        var way = target - steerer.Position.ToVector2XZ();
        return _normalizedDistanceToTargetsCache[target] = new TargetData(way.SafeNormalise(), way.LengthSquared());
    }

    /// <param name="averageSampleStride">How many neighbours on each side of the best direction are mixed into it.</param>
    /// <param name="lastSteer">The directions are counted from its angle, so that it is among them.</param>
    public WeightedDirection GetDesiredSteer(int nDirections, int averageSampleStride = 1, WeightedDirection? lastSteer = null)
    {
        if (_steerDatas.Count == 0) return WeightedDirection.Default;
        float start = lastSteer is { Angle: not float.NaN and var last } ? last : 0;
        int best = 0;
        _lastCalculatedSteers.Clear();
        for (int i = 0; i < nDirections; i++)
        {
            // Wraps the angle into one turn: with four directions and a start of π, the angles are
            // π, 3π/2, 0 and π/2.
            float angle = MathUtils.FMod(start + MathF.Tau * i / nDirections, MathF.Tau);
            var direction = VectorUtils.UnitVector2(angle);
            _lastCalculatedSteers.Add(new WeightedDirection(direction, GetSteerWeight(direction), angle));
            // Of equal weights the later one wins; the first sample is compared with itself.
            if (_lastCalculatedSteers[i].Weight >= _lastCalculatedSteers[best].Weight) best = i;
        }
        return GetAverageDirection(best, averageSampleStride);
    }

    public float GetSteerWeight(Vector2 direction)
    {
        // A weighted mean: scores of 1 and 0.2 with weights 1 and 3 give 1.6 / 4 = 0.4.
        float sum = 0, weights = 0;
        foreach (var (target, steer, weight) in _steerDatas)
        {
            sum += weight * steer.CalculateSteerWeight(GetTargetData(target), direction);
            weights += weight;
        }
        return weights == 0 ? 0 : sum / weights;
    }

    /// <summary>
    /// Needs the samples of GetDesiredSteer, so it has to run before Clear. Indices wrap around the
    /// circle, so the neighbour before index 0 is the last sample. With a stride of 0 the best
    /// sample comes back as it is, unless its weight is 0.
    /// </summary>
    public WeightedDirection GetAverageDirection(int bestIndex, int averageSampleStride)
    {
        var (direction, weights, angle) = (Vector2.Zero, 0f, 0f);
        for (int k = -averageSampleStride; k <= averageSampleStride; k++)
        {
            var sample = _lastCalculatedSteers[MathUtils.Mod(bestIndex + k, _lastCalculatedSteers.Count)];
            direction += sample.Weight * sample.Direction;
            angle += sample.Weight * sample.Angle;
            weights += sample.Weight;
        }
        return weights == 0
            ? WeightedDirection.Default
            : new(direction / weights, weights / (2 * averageSampleStride + 1), angle / weights);
    }

    public void Clear()
    {
        _steerDatas.Clear();
        _normalizedDistanceToTargetsCache.Clear();
        _lastCalculatedSteers.Clear();
    }
}
