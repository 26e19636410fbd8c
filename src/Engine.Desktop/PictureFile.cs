using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>Reads a finished picture without anything of the game's look, for what has to be seen before that is loaded.</summary>
public static class PictureFile
{
    /// <summary>Needs no window, and may run on a worker.</summary>
    /// <exception cref="IOException">There is no picture in the file.</exception>
    public static unsafe Texture Read(string file)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning); // before any window is open
        var image = Open(file);
        if (!Raylib.IsImageValid(image)) throw new IOException($"cannot read the picture {file}");
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        Raylib.ImageAlphaPremultiply(ref image);
        var texture = new Texture(image.Width, image.Height);
        new ReadOnlySpan<byte>(image.Data, texture.Pixels.Length).CopyTo(texture.Pixels);
        Raylib.UnloadImage(image);
        return texture;
    }

    /// <summary>By its content: on Windows the library opens no file whose path has letters of a foreign script.</summary>
    /// <param name="file">A PNG.</param>
    internal static Image Open(string file) => Raylib.LoadImageFromMemory(".png", File.ReadAllBytes(file));
}
