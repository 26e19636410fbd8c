using Engine.Loop;
using Engine.Values;

namespace Engine.Diagnostics;

/// <param name="Until">Real time at which it goes; one of no duration shows for its frame alone.</param>
public readonly record struct DebugLine(Vector3 Start, Vector3 End, Colour Colour, double Until);

/// <summary>Lines in the world that show developers what the game thinks.</summary>
public static class DebugLines
{
    [field: ThreadStatic] private static List<DebugLine> Lines => field ??= [];
    [ThreadStatic] private static (GameLoop? Game, long Frame) _seen;

    public static IReadOnlyList<DebugLine> All
    {
        get
        {
            ForgetOld();
            return Lines;
        }
    }

    public static void Add(Vector3 start, Vector3 end, Colour colour, float seconds = 0)
    {
        ForgetOld();
        Lines.Add(new DebugLine(start, end, colour, GameTime.RealSeconds + seconds));
    }

    private static void ForgetOld()
    {
        var (game, frame) = (GameLoop.Current, GameTime.Frame);
        if (game != _seen.Game) Lines.Clear(); // another game has begun
        else if (frame != _seen.Frame) Lines.RemoveAll(static line => line.Until < GameTime.RealSeconds);
        _seen = (game, frame);
    }
}
