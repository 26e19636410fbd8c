using Raylib_cs;

namespace Engine.Desktop.Drawing;

/// <summary>The window itself, as large as it is now.</summary>
internal sealed class WindowTarget() : RenderTarget(0, 1)
{
    public void Measure() => (Width, Height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
}
