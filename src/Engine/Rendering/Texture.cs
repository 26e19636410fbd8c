namespace Engine.Rendering;

// STAND-IN: the texture type of the renderer's branch replaces this one of the same form.
/// <summary>A picture in memory: rows from the top, four premultiplied bytes a pixel.</summary>
public sealed class Texture(int width, int height)
{
    public int Width { get; } = width;

    public int Height { get; } = height;

    public byte[] Pixels { get; } = new byte[width * height * 4];

    /// <summary>Grows with every change, so that a renderer knows what to send again.</summary>
    public int Version { get; private set; }

    public void Changed(int x, int y, int width, int height) => Version++;
}
