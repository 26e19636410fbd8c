namespace Engine.Figures.Solids;

/// <summary>Where a cap ends: degrees from the crown at the front, the sides and the back, cut into teeth.</summary>
public readonly record struct CapEdge(float Front, float Side, float Back, float Teeth, float Depth, float Shift)
{
    public float At(float around)
    {
        float ends = (Front + Back) / 2;
        float angle = (ends + Side) / 2 + (Front - Back) / 2 * MathF.Cos(around) + (ends - Side) / 2 * MathF.Cos(2 * around);
        if (Teeth <= 0) return angle;
        float turn = around / MathF.Tau * (int)Teeth + Shift;
        float triangle = 1 - MathF.Abs(2 * (turn - MathF.Floor(turn)) - 1);
        return angle + Depth * (triangle - 0.5f);
    }
}
