using System.Collections.Concurrent;
using System.Text;
using HarfBuzzSharp;
using SkiaSharp;

namespace Engine.Painting.Text;

/// <summary>
/// One weight of the typeface: how wide its letters are, how close two stand, how each is drawn. It never changes, so games and workers
/// share it.
/// </summary>
public sealed class Typeface
{
    private const int UnitsPerEm = 4096;
    private static readonly Feature[] KerningOnly = [Feature.Parse("calt=0"), Feature.Parse("liga=0"), Feature.Parse("kern=1")];
    private static readonly Lazy<Typeface>[] All =
        [.. Enum.GetValues<FontWeight>().Select(static weight => new Lazy<Typeface>(() => new Typeface(weight)))];

    private readonly ConcurrentDictionary<int, Letter> _letters = [];
    private readonly ConcurrentDictionary<long, float> _kerning = [];
    private readonly SKTypeface _typeface;
    private readonly Font _shaper;

    private Typeface(FontWeight weight)
    {
        var file = FontFiles.Open(weight);
        _typeface = SKTypeface.FromData(file);
        _shaper = new Font(new Face(new Blob(file.Data, (int)file.Size, MemoryMode.ReadOnly), 0));
        _shaper.SetScale(UnitsPerEm, UnitsPerEm);
    }

    internal static Typeface Of(FontWeight weight) => All[(int)weight].Value;

    /// <summary>Glyph and width, the width as a part of the type size.</summary>
    internal Letter Find(Rune rune)
    {
        if (!_letters.TryGetValue(rune.Value, out var letter))
        {
            using var font = new SKFont(_typeface);
            _letters[rune.Value] = letter = new Letter(font.GetGlyph(rune.Value), Width(rune, null));
        }
        return letter;
    }

    /// <summary>How much nearer (or farther) the font puts these two, as a part of the type size.</summary>
    internal float Kerning(Rune left, Rune right)
    {
        // A rune has 21 bits. Were they 32 apart, all double letters would have the same hash, and others hardly more than a hundred.
        long pair = (long)left.Value << 21 | (uint)right.Value;
        if (!_kerning.TryGetValue(pair, out float kerning))
            _kerning[pair] = kerning = Width(left, right) - Width(left, null) - Width(right, null);
        return kerning;
    }

    internal SKPath Outline(ushort glyph, float size)
    {
        using var font = new SKFont(_typeface, size) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        return font.GetGlyphPath(glyph) ?? new SKPath();
    }

    private float Width(Rune first, Rune? second)
    {
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddCodepoints(second is { } next ? [first.Value, next.Value] : [first.Value]);
        buffer.GuessSegmentProperties();
        _shaper.Shape(buffer, KerningOnly);
        return buffer.GlyphPositions.Sum(position => position.XAdvance) / (float)UnitsPerEm;
    }

    internal readonly record struct Letter(ushort Glyph, float Width);
}
