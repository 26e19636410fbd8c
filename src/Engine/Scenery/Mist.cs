/*
 * Lays Count soft marks just above the floor around the object, each swaying slowly sideways by up
 * to 0.4.
 */
using Engine.Rendering;

namespace Engine.Scenery;

/// <summary>Low mist along the sides of a room. Its middle, where the object stands, stays free.</summary>
public sealed class Mist : SpritePainter
{
    private const float Free = 3.4f;

    public int Count = 9;
    public Vector2 Size = new(14, 8.5f);
    public Vector3 Colour = new(0.30f, 0.42f, 0.85f);

    protected internal override void Paint(Sprites sprites, float time)
    {
        // The same seed in every picture keeps each patch in its place and size; only the sway
        // depends on time.
        var chance = new Chance(11);
        for (int i = 0; i < Count; i++)
        {
            float x = (chance.Next() - 0.5f) * Size.X, z = (chance.Next() - 0.5f) * Size.Y;
            // Pushes patches outwards: x = 1 becomes 4.3, x = -2 becomes -5.2.
            if (MathF.Abs(x) < Free) x = MathF.Sign(x) * (Free + MathF.Abs(x) * 0.9f);
            var at = Transform.Position + new Vector3(x + MathF.Sin(time * 0.2f + i) * 0.4f, 0.16f, z);
            sprites.Mark(at, 1.9f + chance.Next() * 1.4f, SpriteMask.Soft, Colour, 0.20f, 0.25f);
        }
    }
}
