using Engine.Objects;

namespace Engine.Physics;

/// <summary>Holds the colliders of an object and of those below it together.</summary>
public sealed class RigidBody : Behaviour
{
    /// <summary>While off, neither rays nor trigger volumes notice any of them.</summary>
    public bool DetectCollisions = true;
}
