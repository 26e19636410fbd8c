namespace Engine.Figures.Solids;

/// <summary>The ball that heads and bodies are made of: round at exponent 2, boxy above. Also places things on its surface.</summary>
public readonly record struct Superball(Vector3 Radius, float Exponent)
{
    /// <summary>The surface point in a direction, and its normal.</summary>
    public (Vector3 Point, Vector3 Normal) At(Vector3 direction)
    {
        float e = Exponent;
        float sum = MathF.Pow(MathF.Abs(direction.X), e) + MathF.Pow(MathF.Abs(direction.Y), e) + MathF.Pow(MathF.Abs(direction.Z), e);
        var unit = direction * MathF.Pow(sum, -1 / e);
        var normal = new Vector3(Signed(unit.X, e - 1), Signed(unit.Y, e - 1), Signed(unit.Z, e - 1)) / Radius;
        return (unit * Radius, Vector3.Normalize(normal));
    }

    /// <summary>The same by angles: from the crown down, and around from the front.</summary>
    public (Vector3 Point, Vector3 Normal) At(float fromCrown, float around) =>
        At(new Vector3(MathF.Sin(fromCrown) * MathF.Sin(around), MathF.Cos(fromCrown), MathF.Sin(fromCrown) * MathF.Cos(around)));

    private static float Signed(float value, float power) => MathF.Sign(value) * MathF.Pow(MathF.Abs(value), power);
}
