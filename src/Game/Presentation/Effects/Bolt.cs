/*
 * Builds the bolt afresh at each paint from Age and the object's Id, so no shape is stored between
 * frames.
 */
using Engine.Rendering;

namespace Talvik.Presentation.Effects;

/// <summary>Jagged lightning from above down to its object. It flickers between a few shapes and fades.</summary>
public sealed class Bolt : EffectPart
{
    private const int Corners = 7;
    private const float ShapesASecond = 18, Jag = 0.22f;

    /// <summary>Metres.</summary>
    public float Height = 4, Width = 0.11f;

    public float Seconds = 0.25f;

    public override float WholeTime => Seconds;

    protected override void Paint(Sprites sprites, float time)
    {
        if (Age >= Seconds) return;
        // At 18 shapes a second, 0.25 seconds show five; the Id shifts the sequence so that bolts
        // born together can differ. Strength holds for half of Seconds, then falls evenly to 0: at
        // three quarters it is half.
        float shape = MathF.Floor(Age * ShapesASecond) + Object.Id % 100, strength = Shine * MathF.Min(1, 2 - 2 * Age / Seconds);
        Span<RibbonPoint> line = stackalloc RibbonPoint[Corners + 1];
        for (int i = 0; i <= Corners; i++)
        {
            // Corner 0 stays on the object. The sine factor runs from 0.4 to 1.6, so a corner
            // never changes sides.
            float aside = i == 0 ? 0 : (i % 2 == 0 ? Jag : -Jag) * (1 + 0.6f * MathF.Sin(shape * 7 + i * 3));
            line[i] = new RibbonPoint(Transform.Position + new Vector3(aside, Height * i / Corners, 0), Width);
        }
        sprites.Ribbon(line, SpriteMask.Full, Colour.Linear, Cover, strength: strength);
    }
}
