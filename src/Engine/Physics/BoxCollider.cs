namespace Engine.Physics;

public sealed class BoxCollider : Collider
{
    public Vector3 Size = Vector3.One;

    internal override Shape Measure() => new(Transform.World, Center, Size / 2, skin: 0);
}
