using Engine.Diagnostics;
using Engine.Values;

namespace Talvik.Common.Drawing;

/// <summary>Debug lines that last one frame, for callers that draw anew in every frame.</summary>
public sealed class GizmosDrawUtils : DrawUtil
{
    public static readonly GizmosDrawUtils Instance = new();

    private GizmosDrawUtils()
    {
    }

    public override void DrawLine(Vector3 start, Vector3 end, Colour? colour = null, float? duration = null, bool? depthTest = null) =>
        DebugLines.Add(start, end, colour ?? Colour.White);
}
