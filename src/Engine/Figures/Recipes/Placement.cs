/*
 * Turns the placing fields of a line into matrices, for a push, for the copies of a used recipe
 * and for the copies of a solid. Vectors are multiplied from the left, so in each product the
 * leftmost matrix acts first. The caller multiplies the result by the place of the surrounding
 * recipe.
 */
namespace Engine.Figures.Recipes;

/// <summary>Where the fields of a line put things.</summary>
public static class Placement
{
    public static Matrix4x4 Of(Fields f) => Of(f.Vector("sc", Vector3.One), f.Vector("rot", default), f.Vector("at", default));

    /// <summary>The copy with this number of a used recipe.</summary>
    public static Matrix4x4 OfUse(Fields f, int copy, Random random)
    {
        // Here spin and jit only turn a copy about its own origin; for a solid, jit shifts first
        // and spin moves it around.
        var turn = f.Vector("rot", default) + f.Vector("spin", default) * copy + Chance(random) * f.Vector("jit", default);
        return Of(f.Vector("sc", Vector3.One), turn, f.Vector("at", default) + f.Vector("step", default) * copy);
    }

    /// <summary>The copy with this number of a solid, and the bone of the ball that it sits on, or -1.</summary>
    public static (Matrix4x4 Local, int AnchorBone) OfCopy(Fields f, int copy, Random random, IReadOnlyDictionary<string, Anchor> anchors)
    {
        Vector3 at = f.Vector("at", default) + f.Vector("step", default) * copy, turn = f.Vector("rot", default);
        if (f.Has("jit")) (at, turn) = Jitter(f.List("jit"), at, turn, random);
        // With grow=-.1 the copy number 3 has 0.7 of the size.
        var local = Of(f.Vector("sc", Vector3.One) * (1 + f.Number("grow", 0) * copy), turn, at);
        int anchorBone = -1;
        if (f.Has("on"))
        {
            var (anchor, angles) = AnchorOf(f, anchors);
            var step = f.Vector("ostep", default) * copy;
            // Multiplied after the solid's own placement, so at and rot count from the spot on the
            // ball.
            local *= anchor.On(angles[0] + step.X, angles[1] + step.Y, angles.Length > 2 ? angles[2] : 0);
            anchorBone = anchor.Bone;
        }
        // Spin comes after the shift, so copies with an at away from the origin form a ring
        // instead of turning in place.
        return (f.Has("spin") && copy > 0 ? local * BonePose.Rotation(f.Vector("spin", default) * copy) : local, anchorBone);
    }

    /// <summary>One to three numbers shift, three more turn.</summary>
    private static (Vector3 At, Vector3 Turn) Jitter(float[] j, Vector3 at, Vector3 turn, Random random)
    {
        // Two numbers mean sideways and up: jit=.1,.3 shifts x and z by up to 0.1 and y by up to
        // 0.3. One number serves all axes.
        at += Chance(random) * (j.Length > 2 ? new Vector3(j[0], j[1], j[2]) : new Vector3(j[0], j[^1], j[0]));
        if (j.Length > 3) turn += Chance(random) * new Vector3(j[3], j.Length > 4 ? j[4] : j[3], j.Length > 5 ? j[5] : j[3]);
        return (at, turn);
    }

    /// <summary>
    /// Reads ball:azimuth,elevation with an optional lift. The ball must have been built by an
    /// earlier line.
    /// </summary>
    private static (Anchor Anchor, float[] Angles) AnchorOf(Fields f, IReadOnlyDictionary<string, Anchor> anchors)
    {
        string[] on = f.Text("on").Split(':');
        if (!anchors.TryGetValue(on[0], out var anchor)) throw new RecipeException($"there is no ball with id={on[0]} before this line");
        float[] angles = on.Length > 1 ? Numbers.ParseList(on[1]) : [];
        return angles.Length > 1 ? (anchor, angles) : throw new RecipeException("on needs ball:azimuth,elevation,lift");
    }

    public static float Signed(Random random) => (float)random.NextDouble() * 2 - 1;

    private static Vector3 Chance(Random random) => new(Signed(random), Signed(random), Signed(random));

    private static Matrix4x4 Of(Vector3 scale, Vector3 turn, Vector3 at) =>
        Matrix4x4.CreateScale(scale) * BonePose.Rotation(turn) * Matrix4x4.CreateTranslation(at);
}
