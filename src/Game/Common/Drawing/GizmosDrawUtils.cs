using Engine.Diagnostics;
using Engine.Values;

namespace Talvik.Common.Drawing;

/// <summary>For those who draw themselves anew every frame: lines that never last longer.</summary>
public sealed class GizmosDrawUtils : DrawUtil
{
    public static readonly GizmosDrawUtils Instance = new();

    private GizmosDrawUtils()
    {
    }

    public override void DrawLine(Vector3 start, Vector3 end, Colour? colour = null, float? duration = null, bool? depthTest = null) =>
        DebugLines.Add(start, end, colour ?? Colour.White);
}
