using Engine.Rendering;

namespace Engine.Scenery;

/// <summary>What hangs in the air of rooms: mist, and light from windows.</summary>
public static class Surroundings
{
    /// <summary>Low mist at the edges of a room; the middle stays free.</summary>
    public static void Mist(this Sprites sprites, Vector3 colour, float time)
    {
        const float Free = 3.4f;
        var chance = new Chance(11);
        for (int i = 0; i < 9; i++)
        {
            float x = chance.Next() * 14 - 7, z = chance.Next() * 8.5f - 3.2f;
            if (MathF.Abs(x) < Free) x = MathF.Sign(x) * (Free + MathF.Abs(x) * 0.9f);
            sprites.Mark(new(x + MathF.Sin(time * 0.2f + i) * 0.4f, 0.16f, z), 1.9f + chance.Next() * 1.4f, SpriteMask.Soft, colour, 0.20f, 0.25f);
        }
    }

    /// <summary>The light of a window with six panes on the floor, and the shaft between them.</summary>
    /// <param name="x">Of the window's middle, in a far wall at z 6.</param>
    public static void WindowLight(this Sprites sprites, float x, Vector3 colour)
    {
        float inwards = MathF.Sign(-x);
        for (int i = 0; i < 2; i++)
            for (int j = 0; j < 3; j++)
            {
                float left = x - 0.50f + i * 0.52f, far = 3.9f - j * 0.98f;
                Pane(left, left + 0.46f, far - 0.86f, far, SpriteMask.Shaft, 0.50f - 0.07f * j);
                Pane(left + 0.05f, left + 0.41f, far - 0.78f, far - 0.08f, SpriteMask.Full, 0.20f - 0.035f * j);
            }
        sprites.Quad(new(x - 0.5f + inwards * 0.5f, 0.05f, 1.4f), new(x + 0.55f + inwards * 0.5f, 0.05f, 1.4f), new(x + 0.45f, 2.9f, 6), new(x - 0.45f, 2.9f, 6), SpriteMask.Shaft, colour, 0.17f);

        void Pane(float left, float right, float near, float far, SpriteMask mask, float strength)
        {
            Vector3 On(float px, float pz) => new(px + (6 - pz) * 0.105f * inwards, 0.035f, pz);
            sprites.Quad(On(left, near), On(right, near), On(right, far), On(left, far), mask, colour, strength);
        }
    }
}
