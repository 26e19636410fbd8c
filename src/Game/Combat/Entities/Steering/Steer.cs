using Talvik.Common.Maths;

namespace Talvik.Entities;

/// <summary>A wish to move towards a target, away from it or across it, which may fade with the distance.</summary>
/// <param name="directionToFavor">1 is towards the target, -1 away from it, 0 across it.</param>
/// <param name="minSqrFallOff">The squared distance from which the wish fades.</param>
/// <param name="maxSqrFallOff">The squared distance at which it is gone.</param>
/// <param name="sqrtSmooth">Makes directions near the favoured one nearly as good.</param>
public readonly struct Steer(float directionToFavor, float? minSqrFallOff = null, float? maxSqrFallOff = null, bool sqrtSmooth = false)
{
    public static readonly Steer Default = new(1);

    private readonly float _directionToFavor01 = (directionToFavor + 1) * 0.5f;

    /// <summary>How well a direction suits the wish, from -1 to 1.</summary>
    public float CalculateSteerWeight(TargetData target, Vector2 direction)
    {
        float strength = 1;
        if (minSqrFallOff is { } min && maxSqrFallOff is { } max && min != max)
            strength -= Math.Clamp((target.SqrDistance - min) / (max - min), 0, 1);
        if (minSqrFallOff > maxSqrFallOff && target.SqrDistance <= maxSqrFallOff) strength = 1;
        float alignment = (Vector2.Dot(direction, target.NormalizedDistance) + 1) * 0.5f;
        float fit = MathF.Max(0, 1 - MathF.Abs(_directionToFavor01 - alignment));
        return strength * ((sqrtSmooth ? MathF.Sqrt(fit) : fit) * 2 - 1);
    }
}

/// <param name="Target">A point on the ground: world x and z.</param>
public readonly record struct SteerData(Vector2 Target, Steer Steer, float Weight = 1)
{
    public SteerData(Vector2 target, float weight = 1) : this(target, Steer.Default, weight)
    {
    }

    public SteerData(Vector3 target, Steer? steer = null, float weight = 1) : this(target.ToVector2XZ(), steer ?? Steer.Default, weight)
    {
    }
}

/// <param name="NormalizedDistance">The unit vector from the steerer to the target.</param>
public readonly record struct TargetData(Vector2 NormalizedDistance, float SqrDistance);

/// <param name="Angle">In radians from the x axis.</param>
public readonly record struct WeightedDirection(Vector2 Direction, float Weight, float Angle)
{
    public static readonly WeightedDirection Default = new(Vector2.Zero, 0, float.NaN);
}
