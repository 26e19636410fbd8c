namespace Engine.Physics;

/// <param name="Normal">Points away from the surface.</param>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
