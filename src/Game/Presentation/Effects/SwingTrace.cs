using Engine.Rendering;
using Engine.Rendering.Effects;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Effects;

/// <summary>What a swung weapon leaves in the air for a moment, in front of its object.</summary>
public sealed class SwingTrace : EffectPart
{
    public float Radius = 1.1f;

    /// <summary>Degrees to the side in which it ends.</summary>
    public float End = 70;
    public float Rise = 0.4f;
    public float Seconds = 0.2f;

    public override float WholeTime => Seconds;

    protected override void Paint(Sprites sprites, float time)
    {
        float share = Age / Seconds;
        if (share >= 1) return;
        var ahead = Transform.Forward;
        float yaw = MathF.Atan2(ahead.X, ahead.Z) / MathUtils.Degrees2Radians;
        float swept = 1 - (1 - share) * (1 - share); // fast at first
        sprites.Swing(Transform.Position, Radius * Scale, yaw + End * swept + 20 * (1 - swept), Linear(Colour), Rise, Shine * (1 - share * share));
    }
}
