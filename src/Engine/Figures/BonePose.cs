namespace Engine.Figures;

/// <summary>How a bone differs from its rest: offset in metres, turn in degrees, scale.</summary>
public readonly record struct BonePose(Vector3 Offset, Vector3 Turn, Vector3 Scale)
{
    public static readonly BonePose Rest = new(Vector3.Zero, Vector3.Zero, Vector3.One);

    public static BonePose Mix(in BonePose a, in BonePose b, float t) =>
        new(Vector3.Lerp(a.Offset, b.Offset, t), Vector3.Lerp(a.Turn, b.Turn, t), Vector3.Lerp(a.Scale, b.Scale, t));

    /// <summary>The same for the bone of the other side.</summary>
    public BonePose Mirrored() => new(Offset * new Vector3(-1, 1, 1), Turn * new Vector3(1, -1, -1), Scale);

    public static Matrix4x4 Rotation(Vector3 degrees)
    {
        var angles = Vector3.DegreesToRadians(degrees);
        return Matrix4x4.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);
    }
}
