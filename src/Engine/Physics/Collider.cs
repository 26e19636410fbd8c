using Engine.Loop;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>The body of an object, which rays hit and which can be inside trigger volumes. It pushes nobody.</summary>
public abstract class Collider : Behaviour
{
    /// <summary>The collider's centre in the object's own space.</summary>
    public Vector3 Center;

    /// <summary>A volume that tells who enters and leaves it. See `IContactListener`.</summary>
    public bool IsTrigger;

    private RigidBody? _body;

    /// <summary>Counts the times a collider was switched on: whoever comes back enters anew.</summary>
    internal int Entry { get; set; }

    /// <summary>Its shape as the last step of the contacts measured it.</summary>
    internal Shape Measured;

    internal bool TakesPart => _body == null || _body.DetectCollisions;

    public bool Contains(Vector3 point) => Measure().Contains(point);

    /// <summary>Its shape in the world now.</summary>
    internal abstract Shape Measure();

    protected internal override void OnEnabled()
    {
        _body = Object.GetAbove<RigidBody>();
        GameLoop.Current.Contacts.Add(this);
    }

    protected internal override void OnDisabled() => GameLoop.Current.Contacts.Remove(this);
}
