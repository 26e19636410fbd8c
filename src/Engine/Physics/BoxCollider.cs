/*
 * Halves Size because a shape reaches equally both ways from its centre, unrounded.
 */
namespace Engine.Physics;

public sealed class BoxCollider : Collider
{
    public Vector3 Size = Vector3.One;

    internal override Shape Measure()
    {
        var world = Transform.World;
        return new Shape(world, Shape.ScaleOf(world), Center, Size / 2, skin: 0);
    }
}
