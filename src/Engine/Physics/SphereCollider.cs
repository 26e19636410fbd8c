/*
 * Measures a ball as a point whose skin grows by the largest scale: (1, 3, 2) turns 0.5 into 1.5.
 */
namespace Engine.Physics;

public sealed class SphereCollider : Collider
{
    public float Radius = 0.5f;

    internal override Shape Measure()
    {
        var world = Transform.World;
        var scale = Shape.ScaleOf(world);
        return new Shape(world, scale, Center, Vector3.Zero, Radius * Math.Max(scale.X, Math.Max(scale.Y, scale.Z)));
    }
}
