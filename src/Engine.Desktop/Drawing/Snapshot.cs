using SkiaSharp;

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
    public void Save(string file)
    {
        using var picture = SKImage.FromPixelCopy(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque), Pixels);
        using var packed = picture.Encode();
        File.WriteAllBytes(file, packed.Span);
    }
}
