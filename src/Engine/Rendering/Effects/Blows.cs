namespace Engine.Rendering.Effects;

/// <summary>What fights are made of: swings, bolts, hits, and the warnings before them. Seeds keep them the same from frame to frame.</summary>
public static class Blows
{
    private const int BoltSteps = 11, SwingSteps = 20, TrailSteps = 18;
    private const float AboveFloor = 0.082f; // above rugs and rings

    /// <summary>A jagged bolt in three widths with four branches. Redraw it with a new seed about 14 times a second.</summary>
    public static void Bolt(this Sprites sprites, Vector3 from, Vector3 to, Vector3 colour, int seed)
    {
        var chance = new Chance(seed);
        float size = MathF.Min(1.7f, Vector3.Distance(from, to)) / 1.7f;
        Span<RibbonPoint> main = stackalloc RibbonPoint[BoltSteps + 1], thin = stackalloc RibbonPoint[10], branch = stackalloc RibbonPoint[5];
        Jag(main, ref chance, from, to, 0.30f * size);
        sprites.Ribbon(main, SpriteMask.Beam, colour, width: 0.62f, strength: 0.6f);
        sprites.Ribbon(main, SpriteMask.Beam, colour * 1.5f, width: 0.24f);
        sprites.Ribbon(main, SpriteMask.Beam, new(1.3f), width: 0.12f);
        Jag(thin, ref chance, from, to, 0.42f * size);
        sprites.Ribbon(thin, SpriteMask.Beam, colour * 1.2f, width: 0.13f, strength: 0.9f);
        for (int i = 0; i < 4; i++)
        {
            var start = main[2 + i * 2].At;
            var end = start + new Vector3(chance.Signed(), chance.Next() * 1.2f - 0.3f, chance.Signed()) * 0.7f * size;
            Jag(branch, ref chance, start, end, 0.12f * size);
            for (int j = 0; j < branch.Length; j++) branch[j] = branch[j] with { Width = 1 - j / 4f, Strength = 1 - j * 0.15f };
            sprites.Ribbon(branch, SpriteMask.Beam, colour * 1.3f, width: 0.16f);
        }
        sprites.Sprite(from, 0.55f, SpriteMask.Soft, colour, 0.8f);
        sprites.Sprite(from, 0.22f, SpriteMask.Spark, Vector3.One, turn: 0.3f);
    }

    /// <summary>Where a blow lands. The middle stays small: the target must remain readable.</summary>
    public static void Hit(this Sprites sprites, Vector3 at, Vector3 colour, float size, int seed, float strength = 1)
    {
        const float Forward = 0.5f;
        var chance = new Chance(seed);
        sprites.Sprite(at, size * 1.4f, SpriteMask.Soft, colour, 0.38f * strength, push: Forward);
        sprites.Sprite(at, size * 1.1f, SpriteMask.Burst, colour * 1.1f, 0.55f * strength, turn: 0.4f, push: Forward);
        sprites.Sprite(at, size * 0.42f, SpriteMask.Spark, new(1.1f), turn: 0.2f, push: Forward + 0.1f);
        sprites.Sprite(at, size * 0.95f, SpriteMask.Ring, new(1, 0.95f, 0.8f), 0.40f, push: Forward);
        for (int i = 0; i < 12; i++)
        {
            float angle = chance.Next() * MathF.Tau, distance = size * (0.55f + 0.75f * chance.Next());
            bool star = i % 3 == 0;
            sprites.Sprite(at, 0.05f + 0.09f * chance.Next(), star ? SpriteMask.Star : SpriteMask.Spark, i % 2 == 0 ? Vector3.One : colour * 1.3f,
                cover: star ? 0.6f : 0, turn: angle, push: Forward + 0.1f, aside: new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * distance);
        }
    }

    /// <summary>Announces a blow on the floor: the rim shows from the first moment, the disc fills from the middle until the blow falls.</summary>
    /// <param name="filled">0 to 1.</param>
    public static void Warning(this Sprites sprites, Vector3 at, float radius, float filled, float time)
    {
        var lift = new Vector3(0, AboveFloor, 0);
        float pulse = 0.5f + 0.5f * MathF.Sin(time * 8);
        sprites.Mark(at + lift, radius, SpriteMask.Warning, new(1, 0.20f, 0.10f), 0.80f + 0.1f * pulse, 0.75f, time * 0.4f);
        sprites.Mark(at + lift * 1.02f, radius * filled, SpriteMask.Disc, new(1, 0.30f, 0.10f), 0.34f, 0.55f);
        sprites.Mark(at + lift * 1.04f, radius * filled, SpriteMask.Ring, new(1, 0.75f, 0.30f), 0.75f, 0.1f);
        sprites.Mark(at + lift * 1.05f, radius * 1.25f, SpriteMask.Soft, new(1, 0.22f, 0.08f), 0.35f);
    }

    /// <summary>A point of the curve that thrown things take; 0 is its beginning, 1 its end.</summary>
    public static Vector3 OnThrow(Vector3 from, Vector3 to, float height, float t) => Vector3.Lerp(from, to, t) + new Vector3(0, height * 4 * t * (1 - t), 0);

    /// <summary>A growing ribbon with drops behind a thrown thing.</summary>
    /// <param name="flown">0 to 1.</param>
    public static void Trail(this Sprites sprites, Vector3 from, Vector3 to, float height, float flown, Vector3 colour, float width)
    {
        Span<RibbonPoint> line = stackalloc RibbonPoint[TrailSteps + 1];
        for (int i = 0; i <= TrailSteps; i++)
        {
            float t = i / (float)TrailSteps;
            line[i] = new RibbonPoint(OnThrow(from, to, height, t * flown), t, t);
        }
        sprites.Ribbon(line, SpriteMask.Beam, colour, width: width, strength: 0.9f);
        sprites.Ribbon(line, SpriteMask.Beam, Vector3.One, width: width * 0.5f, strength: 0.6f);
        var chance = new Chance(5);
        foreach (var point in line[4..])
        {
            var drop = point.At + new Vector3(chance.Next() - 0.5f, chance.Next() - 0.7f, chance.Next() - 0.5f) * 0.35f;
            sprites.Sprite(drop, 0.03f + 0.05f * chance.Next(), SpriteMask.Disc, colour, 0.9f, 0.4f);
        }
        sprites.Sprite(line[^1].At, 0.5f, SpriteMask.Soft, colour, 0.7f);
    }

    /// <summary>The trace of a swung weapon: three nested ribbons.</summary>
    /// <param name="yaw">Degrees: where the swing ends.</param>
    /// <param name="rise">From the first end to the last. Cameras near the ground need more, or they see the arc from its edge.</param>
    public static void Swing(this Sprites sprites, Vector3 at, float radius, float yaw, Vector3 colour, float rise = 0.30f, float strength = 1)
    {
        float overall = strength;
        Layer(sprites, 1.05f, 0, 0.26f, colour * 0.7f, 0.45f, 0.75f);
        Layer(sprites, 0.95f, 0.03f, 0.17f, colour, 0.75f, 0.75f);
        Layer(sprites, 0.85f, 0.06f, 0.07f, new(0.95f, 1, 0.85f), 0.85f, 0.9f);

        void Layer(Sprites sprites, float share, float lower, float width, Vector3 colour, float strength, float cover)
        {
            const float Length = 2.9f; // radians
            Span<RibbonPoint> line = stackalloc RibbonPoint[SwingSteps + 1];
            for (int i = 0; i <= SwingSteps; i++)
            {
                float t = i / (float)SwingSteps, angle = yaw * MathF.PI / 180 + (t - 1) * Length;
                var place = new Vector3(MathF.Sin(angle) * radius * share, rise * (t - 0.5f) - lower, MathF.Cos(angle) * radius * share);
                line[i] = new RibbonPoint(at + place, MathF.Sin(MathF.PI * MathF.Pow(t, 1.7f)), MathF.Min(1, t * 1.5f));
            }
            sprites.Ribbon(line, SpriteMask.Full, colour, cover, width, strength * overall);
        }
    }

    /// <summary>A line whose inner points lie beside the straight way.</summary>
    private static void Jag(Span<RibbonPoint> line, ref Chance chance, Vector3 from, Vector3 to, float reach)
    {
        int last = line.Length - 1;
        for (int i = 0; i <= last; i++)
        {
            float t = i / (float)last, swing = i == 0 || i == last ? 0 : 0.5f + 0.5f * MathF.Sin(t * MathF.PI);
            line[i] = new RibbonPoint(Vector3.Lerp(from, to, t) + chance.Around(reach * swing));
        }
    }
}
