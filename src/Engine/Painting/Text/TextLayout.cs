namespace Engine.Painting.Text;

/// <summary>
/// A text set in lines, independent of the screen's real scale. Its owner keeps it and has it set again when the
/// text changes, which allocates nothing once it has held a text as long.
/// </summary>
public sealed class TextLayout
{
    private readonly List<float> _lineWidths = [];
    private Spot[] _spots = [];
    private int _count;

    public TextStyle Style { get; private set; } = new();

    /// <summary>Width of the longest line.</summary>
    public float Width { get; private set; }

    /// <summary>Width of the last line.</summary>
    public float LastWidth => _lineWidths[^1];

    public float Height => LineCount * LineStep;

    public int LineCount => _lineWidths.Count;

    /// <summary>A word was too long for a line and goes on in the next.</summary>
    public bool BreaksWord { get; internal set; }

    /// <summary>The scale for which the glyphs were found; 0 for a text just set.</summary>
    internal float GlyphScale { get; set; }

    internal Span<Spot> Spots => _spots.AsSpan(0, _count);

    internal float LineStep => Style.Step * Style.Size;

    /// <summary>Lines are centred by their capitals, whatever reaches below.</summary>
    internal float Baseline(int line) => (line + 0.5f) * LineStep + 0.364f * Style.Size;

    internal void Clear(TextStyle style)
    {
        Style = style;
        _lineWidths.Clear();
        _count = 0;
        Width = GlyphScale = 0;
        BreaksWord = false;
    }

    internal void Add(in Spot spot)
    {
        if (_count == _spots.Length) Array.Resize(ref _spots, Math.Max(16, _count * 2));
        _spots[_count++] = spot;
    }

    internal void EndLine(float width)
    {
        _lineWidths.Add(width);
        Width = Math.Max(Width, width);
    }

    internal void Align(TextAlign align, float room)
    {
        if (align == TextAlign.Left) return;
        foreach (ref var spot in Spots) spot.X += (room - _lineWidths[spot.Line]) * (align == TextAlign.Centre ? 0.5f : 1);
    }

    /// <summary>A letter at its place, with the painted glyphs that show it.</summary>
    internal struct Spot
    {
        public ushort Letter;
        public float X;
        public int Line;
        public Rgba? Colour;
        public int PixelX, PixelY;
        public Glyph? Face, Outline;
    }
}
