using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Props;

/// <summary>Flies on as it was thrown, falls to the floor and slides to a stop. It collides with nothing else.</summary>
public sealed class ThrownBody : Behaviour
{
    private const float Gravity = 9.81f;

    /// <summary>Metres a second that it loses in each second on the floor.</summary>
    [Authored] private float _friction = 6;

    /// <summary>Metres a second.</summary>
    public Vector3 Velocity { get; set; }

    protected override void OnFrame()
    {
        Velocity -= Vector3.UnitY * Gravity * GameTime.Delta;
        Transform.Position += Velocity * GameTime.Delta;
        if (Transform.Position.Y > 0) return;
        Transform.Position = Transform.Position.WithY(0);
        var along = Velocity.WithY(0);
        Velocity = along.SafeNormalise() * MathF.Max(0, along.Length() - _friction * GameTime.Delta);
    }
}
