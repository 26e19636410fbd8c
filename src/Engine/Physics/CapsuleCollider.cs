namespace Engine.Physics;

/// <summary>Stands upright in the object's own space.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius = 0.4f;

    /// <summary>From end to end, with both caps.</summary>
    public float Height = 1.8f;

    internal override Shape Measure()
    {
        var world = Transform.World;
        var scale = Shape.ScaleOf(world);
        float skin = Radius * Math.Max(scale.X, scale.Z);
        float line = scale.Y > 0 ? Math.Max(0, Height / 2 - skin / scale.Y) : 0;
        return new Shape(world, Center, new Vector3(0, line, 0), skin);
    }
}
