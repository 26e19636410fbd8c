using Engine.Rendering;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Effects;

/// <summary>A shape that grows and fades, facing the eye or flat on the floor. It takes the size of its object.</summary>
public sealed class Flash : EffectPart
{
    private static readonly Vector3 AboveFloor = new(0, 0.08f, 0);

    public SpriteMask Mask = SpriteMask.Soft;
    public bool OnFloor;

    /// <summary>The flash's radius at its beginning and at its end.</summary>
    public Vector2 Radius = new(0.2f, 1);

    /// <summary>Seconds until the flash has faded. At 0 it never fades, but keeps its last size and pulses.</summary>
    public float Seconds = 0.3f;

    /// <summary>Seconds before the flash appears.</summary>
    public float Delay;

    /// <summary>Rotation in degrees a second.</summary>
    public float Spin;

    /// <summary>Metres towards the eye. What is larger than a head stays at 0 or below: behind whoever it belongs to.</summary>
    public float Push = 0.5f;

    private float _begun;

    public override float WholeTime => Seconds > 0 ? Delay + Seconds : 0;

    /// <summary>What is hidden and shown again flashes again.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        _begun = Age;
    }

    protected override void Paint(Sprites sprites, float time)
    {
        float age = Age - _begun - Delay;
        if (age < 0 || (Seconds > 0 && age >= Seconds)) return;
        float share = Seconds > 0 ? age / Seconds : 1;
        float size = float.Lerp(Radius.X, Radius.Y, 1 - (1 - share) * (1 - share)) * Scale;
        float strength = Shine * (Seconds > 0 ? 1 - share * share : 0.9f + 0.1f * MathF.Sin(age * 6));
        float turn = age * Spin * MathUtils.Degrees2Radians;
        if (OnFloor) sprites.Mark(Transform.Position + AboveFloor, size, Mask, Colour.Linear, strength, Cover, turn);
        else sprites.Sprite(Transform.Position, size, Mask, Colour.Linear, strength, Cover, turn, push: Push);
    }
}
