using Engine.Figures;
using Engine.Rendering;
using Engine.Rendering.Effects;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Effects;

/// <summary>What the weapon of a body leaves in the air for a moment, each time it is swung.</summary>
public sealed class SwingTrace : EffectPart
{
    public float Radius = 1.05f;

    /// <summary>Where the hands are.</summary>
    public float Height = 0.75f;

    /// <summary>Degrees to the side in which it ends.</summary>
    public float Side = 70;
    public float Rise = 0.4f;
    public float Seconds = 0.2f;

    private Animator? _animator;
    private float _begun = float.NegativeInfinity;

    public override float WholeTime => 0;

    protected override void OnStarted()
    {
        _animator = Object.Get<Animator>();
        if (_animator != null) _animator.Happened += Follow;
    }

    protected override void OnDestroyed()
    {
        if (_animator != null) _animator.Happened -= Follow;
    }

    protected override void Paint(Sprites sprites, float time)
    {
        float share = (Age - _begun) / Seconds;
        if (share >= 1) return;
        var ahead = Transform.Forward;
        float yaw = MathF.Atan2(ahead.X, ahead.Z) / MathUtils.Degrees2Radians;
        float swept = 1 - (1 - share) * (1 - share); // fast at first
        sprites.Swing(Transform.Position + new Vector3(0, Height, 0), Radius * Scale, yaw + Side * swept + 20 * (1 - swept), Linear(Colour), Rise, Shine * (1 - share * share));
    }

    private void Follow(string what)
    {
        if (what == "swing") _begun = Age;
    }
}
