/*
 * Draws a curved streak around a body for a moment after its animator reports "swing". Follow only
 * notes the time; Paint works out from it how far the swing has come and lays three ribbons along
 * one arc, until Seconds have passed. A new swing during that time starts the arc again.
 */
using Engine.Figures;
using Engine.Rendering;

namespace Talvik.Presentation.Effects;

/// <summary>What the weapon of a body leaves in the air for a moment, each time it is swung.</summary>
public sealed class SwingTrace : EffectPart
{
    public float Radius = 1.05f;

    /// <summary>Height of the swing above the floor.</summary>
    public float Height = 0.75f;

    /// <summary>Degrees to the side at which the swing ends.</summary>
    public float Side = 70;
    public float Rise = 0.4f;
    public float Seconds = 0.2f;

    private const int Steps = 20;

    private Animator? _animator;
    /// <summary>
    /// Minus infinity makes the share in Paint infinite, so nothing is drawn before the first
    /// swing.
    /// </summary>
    private float _begun = float.NegativeInfinity;

    public override float WholeTime => 0;

    protected override void OnStarted()
    {
        _animator = Object.Get<Animator>();
        _animator?.Happened += Follow;
    }

    protected override void OnDestroyed()
    {
        _animator?.Happened -= Follow;
    }

    protected override void Paint(Sprites sprites, float time)
    {
        float share = (Age - _begun) / Seconds;
        if (share >= 1) return;
        var (ahead, colour) = (Transform.Forward, Colour.Linear);
        float swept = 1 - (1 - share) * (1 - share); // fast at first
        // The leading end goes from 20 degrees off the facing direction to Side: halfway through
        // the time swept is 0.75, which gives 57.5 degrees.
        float end = MathF.Atan2(ahead.X, ahead.Z) + float.DegreesToRadians(Side * swept + 20 * (1 - swept));
        float strength = Shine * (1 - share * share);
        PaintLayer(sprites, end, 1.05f, 0, 0.26f, colour * 0.7f, 0.45f * strength, 0.75f);
        PaintLayer(sprites, end, 0.95f, 0.03f, 0.17f, colour, 0.75f * strength, 0.75f);
        PaintLayer(sprites, end, 0.85f, 0.06f, 0.07f, new(0.95f, 1, 0.85f), 0.85f * strength, 0.9f);
    }

    /// <summary>One of three ribbons within each other.</summary>
    private void PaintLayer(Sprites sprites, float end, float reach, float lower, float width, Vector3 colour, float strength, float cover)
    {
        const float Length = 2.9f; // radians
        var middle = Transform.Position + new Vector3(0, Height * Scale - lower, 0);
        float radius = Radius * Scale * reach;
        Span<RibbonPoint> line = stackalloc RibbonPoint[Steps + 1];
        for (int i = 0; i <= Steps; i++)
        {
            // The last point, t = 1, lies at the leading end and the first 2.9 radians behind it.
            float t = i / (float)Steps, angle = end + (t - 1) * Length;
            var place = new Vector3(MathF.Sin(angle) * radius, Rise * (t - 0.5f), MathF.Cos(angle) * radius);
            // Both tips narrow to nothing, and the power moves the widest place forward, to about
            // t = 0.66. The last value grows from 0 at the tail to 1 at two thirds of the way.
            line[i] = new RibbonPoint(middle + place, MathF.Sin(MathF.PI * MathF.Pow(t, 1.7f)), MathF.Min(1, t * 1.5f));
        }
        sprites.Ribbon(line, SpriteMask.Full, colour, cover, width, strength);
    }

    private void Follow(string what)
    {
        if (what == "swing") _begun = Age;
    }
}
