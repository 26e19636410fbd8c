/*
 * Hands sprites, floor marks and quads to Sprites and keeps nothing between calls. Scattered
 * effects take their places from a seeded Chance, so a caller that repeats the seed each frame
 * gets the same arrangement, and time alone moves healing and mist. The order of the Next calls is
 * part of that arrangement: an added one shifts the values after it.
 */
namespace Engine.Rendering.Effects;

/// <summary>Quiet effects: rings under figures, healing, dust, mist, light from windows.</summary>
public static class Surroundings
{
    /// <summary>Under a figure, in the colour of its side.</summary>
    public static void FootRing(this Sprites sprites, Vector3 at, Vector3 colour, float radius = 0.62f)
    {
        // Both heights stay under the 0.082 of Blows.Warning and GroundSign, so a warning lies
        // over the ring, and the ring over its glow.
        sprites.Mark(at + new Vector3(0, 0.078f, 0), radius, SpriteMask.Ring, colour, 0.85f, 0.5f);
        sprites.Mark(at + new Vector3(0, 0.077f, 0), radius * 0.95f, SpriteMask.Soft, colour, 0.35f);
    }

    /// <summary>A green ring, plus signs and notes that rise.</summary>
    public static void Healing(this Sprites sprites, Vector3 at, float time, int seed)
    {
        var chance = new Chance(seed);
        var green = new Vector3(0.45f, 1, 0.5f);
        sprites.Mark(at + new Vector3(0, 0.09f, 0), 0.85f, SpriteMask.Ring, green, 0.7f);
        sprites.Mark(at + new Vector3(0, 0.09f, 0), 0.95f, SpriteMask.Soft, green, 0.55f);
        for (int i = 0; i < 9; i++)
        {
            // The remainder sends a sign from 2.1 back to 0.2 when its phase passes 1; one climb
            // takes 1 / 0.35, about 2.9, of time.
            float radius = 0.35f + 0.35f * chance.Next(), y = 0.2f + 1.9f * ((chance.Next() + time * 0.35f) % 1);
            float size = (0.07f + 0.07f * chance.Next()) * (1.2f - y * 0.35f);
            bool note = i % 3 == 2;
            sprites.Sprite(at + Around(i * 2.4f, radius, y), size, note ? SpriteMask.Note : SpriteMask.Plus, note ? new(0.85f, 0.65f, 1) : green, 0.95f, 0.5f, push: 0.3f);
        }
        // 1.26 is about a fifth of a turn. The quarter turn stands the beam upright, as its mask
        // runs along u.
        for (int i = 0; i < 5; i++) sprites.Sprite(at + Around(i * 1.26f, 0.5f, 0.9f), 0.9f, SpriteMask.Beam, green, 0.13f, 0, MathF.PI / 2, 0.9f);
    }

    /// <summary>Puffs at the feet.</summary>
    public static void Dust(this Sprites sprites, Vector3 at, int seed, int puffs = 6, float size = 1, float strength = 1)
    {
        var chance = new Chance(seed);
        for (int i = 0; i < puffs; i++)
        {
            float angle = chance.Next() * MathF.Tau, distance = (0.2f + 0.35f * chance.Next()) * size;
            // Size does not touch the height: larger dust spreads wider but stays 0.10 to 0.22
            // above the given place.
            var place = at + new Vector3(MathF.Sin(angle) * distance, 0.10f + 0.12f * chance.Next(), MathF.Cos(angle) * distance * 0.7f);
            sprites.Sprite(place, (0.10f + 0.12f * chance.Next()) * size, SpriteMask.Puff, new(0.62f, 0.54f, 0.66f), 0.62f * strength, 1, angle);
        }
    }

    /// <summary>Low mist at the edges of a room; the middle stays free.</summary>
    public static void Mist(this Sprites sprites, Vector3 colour, float time)
    {
        const float Free = 3.4f;
        var chance = new Chance(11);
        for (int i = 0; i < 9; i++)
        {
            float x = chance.Next() * 14 - 7, z = chance.Next() * 8.5f - 3.2f;
            // Centres within the free strip move out past its edge: 1 becomes 4.3, and -2 becomes
            // -5.2.
            if (MathF.Abs(x) < Free) x = MathF.Sign(x) * (Free + MathF.Abs(x) * 0.9f);
            sprites.Mark(new(x + MathF.Sin(time * 0.2f + i) * 0.4f, 0.16f, z), 1.9f + chance.Next() * 1.4f, SpriteMask.Soft, colour, 0.20f, 0.25f);
        }
    }

    /// <summary>The light of a window with six panes on the floor, and the shaft between them.</summary>
    /// <param name="x">Of the window's middle, in a far wall at z 6.</param>
    public static void WindowLight(this Sprites sprites, float x, Vector3 colour)
    {
        // 1 for a window at negative x, -1 at positive x, so the light leans towards the middle;
        // at 0 it falls straight.
        float inwards = MathF.Sign(-x);
        for (int i = 0; i < 2; i++)
            for (int j = 0; j < 3; j++)
            {
                float left = x - 0.50f + i * 0.52f, far = 3.9f - j * 0.98f;
                Pane(left, left + 0.46f, far - 0.86f, far, SpriteMask.Shaft, 0.50f - 0.07f * j);
                Pane(left + 0.05f, left + 0.41f, far - 0.78f, far - 0.08f, SpriteMask.Full, 0.20f - 0.035f * j);
            }
        // Its floor end shifts by 0.5, close to the 0.48 that On gives at z 1.4, so shaft and
        // panes meet.
        sprites.Quad(new(x - 0.5f + inwards * 0.5f, 0.05f, 1.4f), new(x + 0.55f + inwards * 0.5f, 0.05f, 1.4f), new(x + 0.45f, 2.9f, 6), new(x - 0.45f, 2.9f, 6), SpriteMask.Shaft, colour, 0.17f);

        void Pane(float left, float right, float near, float far, SpriteMask mask, float strength)
        {
            Vector3 On(float px, float pz) => new(px + (6 - pz) * 0.105f * inwards, 0.035f, pz);
            sprites.Quad(On(left, near), On(right, near), On(right, far), On(left, far), mask, colour, strength);
        }
    }

    private static Vector3 Around(float angle, float radius, float y) => new(MathF.Sin(angle) * radius, y, MathF.Cos(angle) * radius);
}
