namespace Engine.Figures.Solids;

/// <summary>The ball and what is worn on it: caps (hair, hoods, helmets) and bands.</summary>
public static class BallShapes
{
    public static Solid Ball(Superball ball, int columns, int rows)
    {
        var solid = new Solid();
        solid.AddGrid(columns, rows + 1, (column, row) =>
        {
            var (point, normal) = ball.At(MathF.PI * row / rows, MathF.Tau * column / columns);
            return (point, normal, 0.5f + 0.5f * point.Y / ball.Radius.Y);
        });
        return solid;
    }

    /// <summary>
    /// A shell over the ball. Its edge lies at three angles from the crown; teeth cut the edge into locks, lumps swell the surface.
    /// </summary>
    public static Solid Cap(Superball ball, CapEdge edge, float thickness, Vector2 lumps, int columns, int rows)
    {
        const int Lip = 3; // rows that round the edge off and lead it back under the shell
        float radius = (ball.Radius.X + ball.Radius.Y + ball.Radius.Z) / 3;
        var solid = new Solid();
        solid.AddShell(columns, rows + 1 + Lip, (column, row) =>
        {
            float around = MathF.Tau * column / columns, end = edge.At(around);
            float swell = Math.Clamp((row / (float)rows - 0.15f) * 1.8f, 0, 1) * lumps.Y;
            float thick = thickness * (1 + (lumps.X > 0 ? swell * MathF.Cos(around * lumps.X) : 0));
            float angle, height;
            if (row <= rows)
            {
                float share = (float)row / rows;
                angle = end * share;
                height = thick * (0.75f + 0.25f * MathF.Sin(share * MathF.PI));
            }
            else
            {
                float turn = (row - rows) / (float)Lip * MathF.PI * 0.62f;
                angle = end + float.RadiansToDegrees(thick / radius) * 0.55f * MathF.Sin(turn);
                height = thick * 0.75f * MathF.Cos(turn) - 0.02f * radius * (row - rows) / Lip;
            }
            var (point, normal) = ball.At(float.DegreesToRadians(angle), around);
            return (point + normal * height, 1 - (float)row / (rows + Lip));
        });
        return solid;
    }

    /// <summary>A belt between two angles from the crown, slightly proud of the ball.</summary>
    public static Solid Band(Superball ball, float from, float to, float tilt, float thickness, int columns)
    {
        float[] across = [0, 0, 0.15f, 0.5f, 0.85f, 1, 1];
        float[] height = [-0.6f, 0.5f, 1, 1.12f, 1, 0.5f, -0.6f];
        var solid = new Solid();
        solid.AddShell(columns, across.Length, (column, row) =>
        {
            float around = MathF.Tau * column / columns;
            float angle = from + (to - from) * across[row] + tilt * MathF.Cos(around);
            var (point, normal) = ball.At(float.DegreesToRadians(angle), around);
            return (point + normal * thickness * height[row], across[row]);
        });
        for (int i = 0; i < solid.Points.Count; i++) // the hidden inner rows may look inwards
            if (Vector3.Dot(solid.Normals[i], solid.Points[i]) < -0.3f * solid.Points[i].Length()) solid.Normals[i] = -solid.Normals[i];
        return solid;
    }
}
