using System.Globalization;
using Engine.Content;

namespace Engine.Ui;

/// <summary>Distances on four sides. Written "24" for all, "24 12" for the sides and above and below, or "left top right bottom".</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom) : IWrittenAs<Edges, string>
{
    public static Edges FromWritten(string written)
    {
        float[] sides = Array.ConvertAll(written.Split(' ', StringSplitOptions.RemoveEmptyEntries),
            side => float.Parse(side, CultureInfo.InvariantCulture));
        return sides.Length switch
        {
            1 => new Edges(sides[0], sides[0], sides[0], sides[0]),
            2 => new Edges(sides[0], sides[1], sides[0], sides[1]),
            4 => new Edges(sides[0], sides[1], sides[2], sides[3]),
            _ => throw new FormatException("it takes 1, 2 or 4 distances"),
        };
    }

    /// <summary>On the left or at the bottom.</summary>
    internal float Low(int axis) => axis == 0 ? Left : Bottom;

    internal float Both(int axis) => axis == 0 ? Left + Right : Top + Bottom;
}
