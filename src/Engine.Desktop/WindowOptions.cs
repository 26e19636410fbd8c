using Engine.Desktop.Drawing;

namespace Engine.Desktop;

/// <param name="Quality">Without a value: plain where the processor has to draw, fine elsewhere.</param>
/// <param name="IsHidden">For tools that only want pictures.</param>
public sealed record WindowOptions(string Title, int Width = 1280, int Height = 720, DrawingQuality? Quality = null, bool IsHidden = false)
{
    /// <summary>The range of sizes that a window can have, in pixels.</summary>
    public const int LeastWidth = 320, LeastHeight = 180, LargestSide = 8192;
}
