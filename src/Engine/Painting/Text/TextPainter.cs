namespace Engine.Painting.Text;

/// <summary>Writes set texts as quads. Each letter is painted once per size and line; a changing number reuses them.</summary>
public sealed class TextPainter(Atlas atlas)
{
    private const float CapitalHeight = 0.728f;
    private readonly StampCache<Glyph.Key, Glyph> _glyphs = new();

    /// <summary>
    /// Writes the text with its upper left corner at a place in real pixels (put on whole ones, so that it is crisp):
    /// first all lines, then all faces, so that no letter's line covers its neighbour.
    /// </summary>
    public void Write(TextLayout layout, Vector2 corner, float scale, QuadList into)
    {
        if (layout.GlyphScale != scale) FindGlyphs(layout, scale);
        var style = layout.Style;
        corner = new Vector2(MathF.Round(corner.X), MathF.Round(corner.Y));
        if (style.Line > 0)
        {
            float drop = MathF.Round(style.Drop * scale);
            if (drop > 0) WriteLines(layout, corner - new Vector2(0, drop), into);
            WriteLines(layout, corner, into);
        }
        WriteFaces(layout, corner, into);
    }

    private static void WriteLines(TextLayout layout, Vector2 corner, QuadList into)
    {
        var tint = layout.Style.LineColour.Premultiplied;
        foreach (ref var spot in layout.Spots)
        {
            if (spot.Colour is not { } own) spot.Outline!.Write(into, corner.X + spot.PixelX, corner.Y - spot.PixelY, tint);
            else if (own.A > 0) spot.Outline!.Write(into, corner.X + spot.PixelX, corner.Y - spot.PixelY, tint * (own.A / 255f));
        }
    }

    private static void WriteFaces(TextLayout layout, Vector2 corner, QuadList into)
    {
        var face = layout.Style.Face;
        var (top, bottom) = (face.Top.Premultiplied, face.Bottom.Premultiplied);
        float height = CapitalHeight * layout.Style.Size * layout.GlyphScale;
        foreach (ref var spot in layout.Spots)
        {
            if (spot.Colour is { A: 0 }) continue;
            float baseline = corner.Y - spot.PixelY;
            ref var quad = ref spot.Face!.Write(into, corner.X + spot.PixelX, baseline, top);
            if (spot.Colour is { } own)
            {
                quad.TopColour = quad.BottomColour = own.Premultiplied;
            }
            else if (top != bottom)
            {
                quad.TopColour = Rgba.Mix(top, bottom, 1 - (quad.Top - baseline) / height);
                quad.BottomColour = Rgba.Mix(top, bottom, 1 - (quad.Bottom - baseline) / height);
            }
        }
    }

    /// <summary>
    /// Puts each letter on a whole pixel and takes the glyph that is painted the missing quarters further right,
    /// which keeps the distances between small letters even.
    /// </summary>
    private void FindGlyphs(TextLayout layout, float scale)
    {
        var style = layout.Style;
        var (size, fat, line) = (style.Size * scale, style.Fat * scale, (2 * style.Line + style.Fat) * scale);
        foreach (ref var spot in layout.Spots)
        {
            int quarters = (int)MathF.Round(spot.X * scale * 4);
            spot.PixelX = quarters >> 2;
            spot.PixelY = (int)MathF.Round(layout.Baseline(spot.Line) * scale);
            spot.Face = Find(new Glyph.Key(style.Weight, spot.Letter, size, fat, quarters & 3));
            spot.Outline = style.Line > 0 ? Find(new Glyph.Key(style.Weight, spot.Letter, size, line, quarters & 3)) : null;
        }
        layout.GlyphScale = scale;
    }

    private Glyph Find(Glyph.Key key) => _glyphs.TryFind(key, out var glyph)
        ? glyph : _glyphs.Keep(key, Glyph.Create(atlas, Typeface.Of(key.Weight), key));
}
