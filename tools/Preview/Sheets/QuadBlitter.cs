/*
 * Paints one quad into an RGBA byte buffer in software. Draw finds the pixels whose centres the
 * quad covers, samples the page for each, multiplies by a tint mixed from top to bottom, and
 * blends over what is already there. Colours are premultiplied, and callers must draw quads from
 * back to front.
 */
using Engine.Painting;

namespace Preview.Sheets;

/// <summary>Draws quads into memory the way the window does: the nearest four pixels mixed, times the colour, over what is there.</summary>
internal static class QuadBlitter
{
    public static void Draw(in Quad quad, Span<byte> screen, int width, int height)
    {
        // A pixel belongs to the quad if its centre does: a left edge at 10.5 starts at pixel 10,
        // one at 10.6 at pixel 11. The right edge follows the same rule but is exclusive, so
        // neighbours sharing an edge don't paint a pixel twice.
        int left = Math.Max(0, (int)MathF.Ceiling(quad.Left - 0.5f));
        int right = Math.Min(width, (int)MathF.Ceiling(quad.Right - 0.5f));
        // Quads measure y upwards and the buffer counts rows downwards, hence height minus the
        // edge. A quad without height gives no rows, so the division below isn't reached.
        int top = Math.Max(0, (int)MathF.Ceiling(height - quad.Top - 0.5f));
        int bottom = Math.Min(height, (int)MathF.Ceiling(height - quad.Bottom - 0.5f));
        for (int y = top; y < bottom; y++)
        {
            float down = (y + 0.5f - (height - quad.Top)) / (quad.Top - quad.Bottom);
            var tint = ToVector(Rgba.Mix(quad.TopColour, quad.BottomColour, down));
            float v = (quad.V0 + (quad.V1 - quad.V0) * down) * quad.Page.Height - 0.5f;
            for (int x = left; x < right; x++)
            {
                float across = (x + 0.5f - quad.Left) / (quad.Right - quad.Left);
                float u = (quad.U0 + (quad.U1 - quad.U0) * across) * quad.Page.Width - 0.5f;
                var colour = Sample(quad.Page.Pixels, quad.Page.Width, quad.Page.Height, u, v) * tint;
                var pixel = screen[((y * width + x) * 4)..];
                Write(pixel, colour + Read(pixel) * (1 - colour.W));
            }
        }
    }

    private static Vector4 Sample(ReadOnlySpan<byte> pixels, int width, int height, float u, float v)
    {
        // The small nudge settles rounding noise: 4.9999 counts as pixel 5, and the negative
        // remainder is then cut to 0, so an unscaled picture stays sharp.
        var (x, y) = ((int)MathF.Floor(u + 0.002f), (int)MathF.Floor(v + 0.002f));
        var (partX, partY) = (Math.Max(0, u - x), Math.Max(0, v - y));
        return Vector4.Lerp(
            Vector4.Lerp(At(pixels, x, y), At(pixels, x + 1, y), partX),
            Vector4.Lerp(At(pixels, x, y + 1), At(pixels, x + 1, y + 1), partX), partY);

        // Clamping repeats the border pixels where a sample reaches past the page.
        Vector4 At(ReadOnlySpan<byte> pixels, int x, int y) =>
            Read(pixels[((Math.Clamp(y, 0, height - 1) * width + Math.Clamp(x, 0, width - 1)) * 4)..]);
    }

    private static Vector4 ToVector(Rgba colour) => new Vector4(colour.R, colour.G, colour.B, colour.A) / 255;

    private static Vector4 Read(ReadOnlySpan<byte> pixel) => new Vector4(pixel[0], pixel[1], pixel[2], pixel[3]) / 255;

    private static void Write(Span<byte> pixel, Vector4 colour)
    {
        // The cast to byte cuts off fractions, so adding a half first rounds: 127.6 becomes 128.1
        // and then 128.
        colour = Vector4.Clamp(colour * 255 + new Vector4(0.5f), Vector4.Zero, new Vector4(255));
        (pixel[0], pixel[1], pixel[2], pixel[3]) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z, (byte)colour.W);
    }
}
