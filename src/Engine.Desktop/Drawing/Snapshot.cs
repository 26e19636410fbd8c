using Raylib_cs;

namespace Engine.Desktop.Drawing;

/// <summary>What was on the screen: rows from the top, red, green, blue and 255 for every pixel.</summary>
public sealed record Snapshot(int Width, int Height, byte[] Pixels)
{
    /// <summary>Counted from the bottom left, as everywhere on the screen.</summary>
    public (byte Red, byte Green, byte Blue) this[int x, int y]
    {
        get
        {
            int place = ((Height - 1 - y) * Width + x) * 4;
            return (Pixels[place], Pixels[place + 1], Pixels[place + 2]);
        }
    }

    /// <summary>Needs no window, and may run on a worker.</summary>
    /// <param name="file">Ends in .png.</param>
    public unsafe void Save(string file)
    {
        fixed (byte* first = Pixels)
        {
            var image = new Image { Data = first, Width = Width, Height = Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            if (!Raylib.ExportImage(image, file)) throw new IOException($"cannot write the picture {file}");
        }
    }
}
