namespace Engine.Physics;

/// <summary>Upright in the object's own space. Unless told otherwise it stands on the object's place, as people do.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius = 0.4f;

    /// <summary>The capsule's full height, with both caps.</summary>
    public float Height = 1.8f;

    public CapsuleCollider() => Center = new Vector3(0, 0.9f, 0);

    internal override Shape Measure()
    {
        var world = Transform.World;
        var scale = Shape.ScaleOf(world);
        float skin = Radius * Math.Max(scale.X, scale.Z);
        float line = scale.Y > 0 ? Math.Max(0, Height / 2 - skin / scale.Y) : 0;
        return new Shape(world, scale, Center, new Vector3(0, line, 0), skin);
    }
}
