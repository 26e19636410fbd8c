using Engine.Loop;
using Engine.Values;

namespace Engine.Diagnostics;

/// <param name="Until">Real time at which it goes; one of no duration shows for its frame alone.</param>
public readonly record struct DebugLine(Vector3 Start, Vector3 End, Colour Colour, double Until);

/// <summary>Lines in the world that show developers what the game thinks.</summary>
public static class DebugLines
{
    public static IReadOnlyList<DebugLine> All
    {
        get
        {
            var lines = GameLoop.Current.DebugLines;
            lines.RemoveAll(static line => line.Until < GameTime.RealSeconds);
            return lines;
        }
    }

    public static void Add(Vector3 start, Vector3 end, Colour colour, float seconds = 0) =>
        GameLoop.Current.DebugLines.Add(new DebugLine(start, end, colour, GameTime.RealSeconds + seconds));
}
