/*
 * Computes each mote afresh from its index and the time, so no positions are stored between
 * pictures.
 */
using Engine.Rendering;

namespace Engine.Scenery;

/// <summary>Dust that drifts in the light, in a box around the object.</summary>
public sealed class Motes : SpritePainter
{
    public int Count = 60;
    public Vector3 Size = new(12, 5, 12);
    public Vector3 Colour = new(1, 0.8f, 0.5f);

    protected internal override void Paint(Sprites sprites, float time)
    {
        var corner = Transform.Position - new Vector3(Size.X / 2, 0, Size.Z / 2);
        for (int i = 0; i < Count; i++)
        {
            // Seeded by index, a mote keeps its own numbers whatever Count is; reordering the Next
            // calls would rearrange the dust.
            var chance = new Chance(i);
            var drift = new Vector3(chance.Next() + time * 0.006f, chance.Next() + time * (0.004f + 0.01f * chance.Next()), chance.Next());
            // The remainder wraps the drift: a height share of 1.2 becomes 0.2, so a mote leaving
            // the top re-enters at the bottom.
            var at = corner + new Vector3(drift.X % 1, drift.Y % 1, drift.Z) * Size
                + 0.25f * new Vector3(MathF.Sin(time * 0.4f + i), 0, MathF.Cos(time * 0.3f + i * 2));
            float twinkle = 0.5f + 0.5f * MathF.Sin(time * (0.6f + chance.Next()) + i * 1.7f);
            sprites.Sprite(at, 0.018f + 0.03f * chance.Next(), SpriteMask.Soft, Colour, 0.55f * twinkle);
        }
    }
}
