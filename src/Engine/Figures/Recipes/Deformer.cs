/*
 * Reshapes a solid in place as the fields of a recipe line ask. Apply makes one Deformer, which
 * reads the fields and measures the bottom and height of the solid before any point moves, and
 * then runs Move on each point. Moved maps an old place to a new one and changes no state, so Move
 * can call it for the point and for three neighbours to find how the normal turns.
 */
using Engine.Figures.Solids;

namespace Engine.Figures.Recipes;

/// <summary>Bends solids out of shape: taper, shear, lobes, noise, wobble, twist, bend, in this order.</summary>
public sealed class Deformer
{
    private static readonly string[] Names = ["taper", "shear", "lob", "nz", "wob", "twist", "bend", "bendx"];

    private readonly float[] _taper, _lobes, _noise;
    private readonly Vector3 _shear;
    private readonly float _wobble, _twist, _bend, _bendSideways, _low, _height, _seed;

    private Deformer(Fields f, Solid solid, float seed)
    {
        // The first number scales x at the top, the second z, the third swells the middle. A
        // single number serves both x and z.
        _taper = f.Has("taper") ? f.List("taper") : [1];
        _lobes = f.ListOrZeros("lob", 3);
        _noise = f.ListOrZeros("nz", 2);
        _shear = f.Vector("shear", default);
        _wobble = f.Number("wob", 0);
        _twist = float.DegreesToRadians(f.Number("twist", 0));
        _bend = float.DegreesToRadians(f.Number("bend", 0));
        _bendSideways = float.DegreesToRadians(f.Number("bendx", 0));
        _low = solid.Points.Min(p => p.Y);
        // Keeps a flat solid from dividing by zero in Moved.
        _height = MathF.Max(solid.Points.Max(p => p.Y) - _low, 1e-4f);
        _seed = seed;
    }

    public static void Apply(Solid solid, Fields f, Random random)
    {
        // Leaves before drawing a random number, so a solid without these fields does not shift
        // the sequence for whatever draws next.
        if (!Names.Any(f.Has)) return;
        var deformer = new Deformer(f, solid, (float)random.NextDouble() * 9);
        for (int i = 0; i < solid.Points.Count; i++) deformer.Move(solid, i);
    }

    /// <summary>The normal follows by the cofactor matrix of the movement, measured with three small steps.</summary>
    private void Move(Solid solid, int i)
    {
        const float Step = 1e-3f;
        Vector3 from = solid.Points[i], to = Moved(from), normal = solid.Normals[i];
        var x = (Moved(from + new Vector3(Step, 0, 0)) - to) / Step;
        var y = (Moved(from + new Vector3(0, Step, 0)) - to) / Step;
        var z = (Moved(from + new Vector3(0, 0, Step)) - to) / Step;
        // If heights were doubled, x, y and z would be (1,0,0), (0,2,0) and (0,0,1), and a normal
        // along (1,1,0) would become (2,1,0): steeper sides face more outwards. Moving the normal
        // like a point would tilt it the wrong way.
        var turned = Vector3.Cross(y, z) * normal.X + Vector3.Cross(z, x) * normal.Y + Vector3.Cross(x, y) * normal.Z;
        solid.Points[i] = to;
        // Where the movement flattens the surroundings to almost nothing there is no direction to
        // normalise, and the old normal stays.
        if (turned.LengthSquared() > 1e-14f) solid.Normals[i] = Vector3.Normalize(turned);
    }

    private Vector3 Moved(Vector3 p)
    {
        // 0 at the bottom and 1 at the top, taken before anything moves; all later steps use this
        // share.
        float up = (p.Y - _low) / _height;
        // Zero at both ends and full at half height. A taper of 0.5, 0.5, 0.2 gives a width of 1 -
        // 0.25 + 0.2 = 0.95 in the middle and 0.5 at the top.
        float belly = _taper.Length > 2 ? 4 * up * (1 - up) * _taper[2] : 0;
        p.X *= 1 + (_taper[0] - 1) * up + belly;
        p.Z *= 1 + (_taper[Math.Min(1, _taper.Length - 1)] - 1) * up + belly;
        p.X += _shear.X * up;
        p.Z += _shear.Z * up;
        if (_lobes[0] != 0) p *= Lobes(MathF.Atan2(p.X, p.Z));
        if (_noise[0] != 0) p *= Noise(p * _noise[1]);
        if (_wobble != 0) p += new Vector3(MathF.Sin(p.Y * 7 + _seed), 0, MathF.Cos(p.Y * 6 + _seed)) * _wobble;
        if (_twist != 0) p = Vector3.Transform(p, Matrix4x4.CreateRotationY(_twist * up));
        if (_bend != 0) (p.Z, p.Y) = Bent(p.Z, up, _bend);
        if (_bendSideways != 0) (p.X, p.Y) = Bent(p.X, up, _bendSideways);
        return p;
    }

    private Vector3 Lobes(float around)
    {
        // The angle jumps from pi to -pi behind the solid; only a whole count lets the waves meet
        // there without a step.
        float count = _lobes[1], shift = _lobes[2];
        float waves = MathF.Sin(around * count + shift) + 0.6f * MathF.Sin(around * (count * 2 + 1) + 1.3f)
            + 0.35f * MathF.Sin(around * (count * 3 + 2) + shift * 2);
        float k = 1 + _lobes[0] * waves;
        return new Vector3(k, 1, k);
    }

    private Vector3 Noise(Vector3 q)
    {
        float waves = MathF.Sin(q.X * 1.7f + q.Y * 1.1f + _seed) + MathF.Sin(q.Y * 2.3f - q.Z * 1.3f + _seed * 2)
            + MathF.Sin(q.Z * 1.9f + q.X * 0.7f + _seed * 3);
        // The three waves sum to between -3 and 3, so a strength of 0.1 keeps k between 0.85 and
        // 1.15; y gets half of that change.
        float k = 1 + _noise[0] * waves * 0.5f;
        return new Vector3(k, 1 + (k - 1) * 0.5f, k);
    }

    /// <summary>Lays the height along a circle.</summary>
    private (float Side, float Y) Bent(float side, float up, float angle)
    {
        // The angle must not be zero, which Moved checks first. With height 2 and a right angle
        // the radius is 1.27, and the top of the middle line lands 1.27 aside and 1.27 above the
        // bottom.
        float radius = _height / angle;
        return (radius - MathF.Cos(angle * up) * (radius - side), _low + MathF.Sin(angle * up) * (radius - side));
    }
}
