using Engine.Diagnostics;
using Engine.Values;

namespace Talvik.Common.Drawing;

/// <summary>Draws into the running game, for one frame unless told otherwise. What stands in front always hides the lines.</summary>
public sealed class DebugDrawUtils : DrawUtil
{
    public static readonly DebugDrawUtils Instance = new();

    private DebugDrawUtils()
    {
    }

    public override void DrawLine(Vector3 start, Vector3 end, Colour? colour = null, float? duration = null, bool? depthTest = null) =>
        DebugLines.Add(start, end, colour ?? Colour.White, duration ?? 0);
}
