namespace Engine.Painting.Text;

/// <summary>Writes set texts as quads. Each letter is painted once per size and line; a changing number reuses them.</summary>
public sealed class TextPainter(Atlas atlas, Typesetter typesetter)
{
    private const float CapitalHeight = 0.728f;
    private readonly StampCache<Glyph.Key, Glyph> _glyphs = new();

    /// <summary>
    /// Writes the text with its upper left corner at a place in real pixels (put on whole ones, so that it is crisp):
    /// first all lines, then all faces, so that no letter's line covers its neighbour.
    /// </summary>
    public void Write(TextLayout layout, Vector2 corner, float scale, QuadList into, float opacity = 1)
    {
        var style = layout.Style;
        corner = new Vector2(MathF.Round(corner.X), MathF.Round(corner.Y));
        if (style.Line > 0)
        {
            var drop = MathF.Round(style.Drop * scale);
            if (drop > 0)
                WriteLines(layout, corner - new Vector2(0, drop), scale, into, opacity);
            WriteLines(layout, corner, scale, into, opacity);
        }
        WriteFaces(layout, corner, scale, into, opacity);
    }

    private void WriteLines(TextLayout layout, Vector2 corner, float scale, QuadList into, float opacity)
    {
        var style = layout.Style;
        var stroke = (2 * style.Line + style.Fat) * scale;
        var tint = style.LineColour.Premultiplied * opacity;
        foreach (ref var spot in layout.Spots)
        {
            if (spot.Colour is { A: 0 })
                continue;
            var (x, baseline) = Place(layout, spot, corner, scale, out var phase);
            var glyph = Find(ref spot.Outline, new Glyph.Key(style.Weight, spot.Glyph, style.Size * scale, stroke, phase));
            glyph.Write(into, x, baseline, spot.Colour is { } own ? tint * (own.A / 255f) : tint);
        }
    }

    private void WriteFaces(TextLayout layout, Vector2 corner, float scale, QuadList into, float opacity)
    {
        var style = layout.Style;
        var height = CapitalHeight * style.Size * scale;
        foreach (ref var spot in layout.Spots)
        {
            if (spot.Colour is { A: 0 })
                continue;
            var (x, baseline) = Place(layout, spot, corner, scale, out var phase);
            var glyph = Find(ref spot.Face, new Glyph.Key(style.Weight, spot.Glyph, style.Size * scale, style.Fat * scale, phase));
            ref var quad = ref glyph.Write(into, x, baseline, default);
            var shade = spot.Colour ?? style.Face;
            quad.TopColour = shade.At(1 - (quad.Top - baseline) / height).Premultiplied * opacity;
            quad.BottomColour = shade.At(1 - (quad.Bottom - baseline) / height).Premultiplied * opacity;
        }
    }

    /// <summary>The pen's whole pixel and the quarters beyond it, which keep the distances between small letters even.</summary>
    private static (float X, float Baseline) Place(TextLayout layout, in TextLayout.Spot spot, Vector2 corner, float scale, out int phase)
    {
        var quarters = (int)MathF.Round(spot.X * scale * 4);
        phase = quarters & 3;
        return (corner.X + (quarters >> 2), corner.Y - MathF.Round(layout.Baseline(spot.Line) * scale));
    }

    private Glyph Find(ref Glyph? last, Glyph.Key key)
    {
        if (last is not null && last.Is(key))
            return last;
        if (!_glyphs.TryFind(key, out last))
            last = _glyphs.Keep(key, Glyph.Create(atlas, typesetter.Typeface(key.Weight), key));
        return last;
    }
}
