using System.Text;

namespace Engine.Painting.Text;

/// <summary>
/// Sets texts in lines and measures them, the same with and without a window. A text may colour parts of itself:
/// <c>&lt;color=#RRGGBB&gt;</c> or <c>#RRGGBBAA</c> up to <c>&lt;/color&gt;</c>; clear letters keep their room.
/// </summary>
public sealed class Typesetter
{
    private static readonly Rune Space = new(' '), BindingSpace = new('\u00A0');

    private readonly Stack<Rgba> _colours = new();
    private readonly TextLayout _measured = new();

    /// <summary>Width and height of the text when it may be as wide as given.</summary>
    public Vector2 Measure(ReadOnlySpan<char> text, TextStyle style, float room = float.PositiveInfinity)
    {
        Set(_measured, text, style, room);
        return new Vector2(_measured.Width, _measured.Height);
    }

    /// <summary>Breaks the text into lines no wider than the room; without a room only where it says so.</summary>
    public void Set(TextLayout layout, ReadOnlySpan<char> text, TextStyle style,
        float room = float.PositiveInfinity, TextAlign align = TextAlign.Left)
    {
        layout.Clear(style);
        if (text.IsEmpty) return;
        SetLines(layout, text, style, room);
        layout.Align(align, float.IsFinite(room) ? room : layout.Width);
    }

    /// <summary>
    /// Sets a text that stands in several lines again if the last is much shorter than the others, in less and less room until it is not:
    /// no word stands alone below the others, and the lines still fill most of their room.
    /// </summary>
    public void Balance(TextLayout layout, ReadOnlySpan<char> text, float room, TextAlign align = TextAlign.Left)
    {
        const float step = 0.04f, shortest = 0.25f;
        var (style, lines) = (layout.Style, layout.LineCount);
        if (lines < 2 || layout.BreaksWord || layout.LastWidth >= layout.Width * shortest) return;
        for (float part = 1 - step; part > 0; part -= step)
        {
            Set(layout, text, style, room * part);
            if (layout.LineCount != lines || layout.BreaksWord) break;
            if (layout.LastWidth < layout.Width * shortest) continue;
            layout.Align(align, room);
            return;
        }
        Set(layout, text, style, room, align);
    }

    private void SetLines(TextLayout layout, ReadOnlySpan<char> text, TextStyle style, float room)
    {
        _colours.Clear();
        var line = new LineSetter(layout, Typeface.Of(style.Weight), room);
        bool afterDigit = false;
        while (!text.IsEmpty)
        {
            int tag = text[0] == '<' ? ReadColourTag(text) : 0;
            if (tag == 0)
            {
                Rune.DecodeFromUtf16(text, out var rune, out tag);
                if (rune == Space && afterDigit && BeginsWithUnit(text[tag..])) rune = BindingSpace;
                afterDigit = Rune.IsDigit(rune);
                line.Add(rune, _colours.TryPeek(out var colour) ? colour : null);
            }
            text = text[tag..];
        }
        line.End();
    }

    /// <summary>A single letter, as in "5 s": it stays beside its number.</summary>
    private static bool BeginsWithUnit(ReadOnlySpan<char> text) =>
        text.Length > 0 && char.IsLetter(text[0]) && (text.Length == 1 || !char.IsLetterOrDigit(text[1]));

    /// <summary>Follows a colour tag and gives its length; 0 when the text only looks like one.</summary>
    private int ReadColourTag(ReadOnlySpan<char> text)
    {
        const string start = "<color=", end = "</color>";
        if (text.StartsWith(end, StringComparison.Ordinal))
        {
            _colours.TryPop(out _);
            return end.Length;
        }
        int close = text.IndexOf('>');
        if (close < 0 || !text.StartsWith(start, StringComparison.Ordinal) || !Rgba.TryParse(text[start.Length..close], out var colour))
            return 0;
        _colours.Push(colour);
        return close + 1;
    }

    /// <summary>Puts letter beside letter and moves the last word down when it does not fit.</summary>
    private struct LineSetter(TextLayout layout, Typeface typeface, float room)
    {
        // A text must fit into the width that was measured for it, whatever the last digits say.
        private readonly float _room = room + 0.01f;
        private readonly float _size = layout.Style.Size;
        private Rune? _last;
        private float _pen;
        private bool _hasWord;
        private (int Letter, float Pen, float Width)? _break;

        public void Add(Rune rune, Rgba? colour)
        {
            if (rune.Value == '\n')
            {
                Wrap(layout.Spots.Length, 0, _pen);
                _pen = 0;
                return;
            }
            var letter = typeface.Find(rune);
            if (_last is { } last) _pen += typeface.Kerning(last, rune) * _size;
            _last = rune;
            float width = letter.Width * _size;
            if (!Rune.IsWhiteSpace(rune))
            {
                while (_pen + width > _room && _hasWord) BreakLine();
                layout.Add(new TextLayout.Spot { Letter = letter.Glyph, X = _pen, Line = layout.LineCount, Colour = colour });
                _hasWord = true;
            }
            else if (rune.Value != '\u00A0') _break = (layout.Spots.Length, _pen + width, _pen);
            _pen += width;
        }

        public readonly void End() => layout.EndLine(_pen);

        /// <summary>Between words if there are two; a word too long for a line is cut.</summary>
        private void BreakLine()
        {
            layout.BreaksWord |= _break == null;
            var (letter, pen, width) = _break ?? (layout.Spots.Length, _pen, _pen);
            Wrap(letter, pen, width);
            _pen -= pen;
            _hasWord = letter < layout.Spots.Length;
        }

        private void Wrap(int from, float pen, float width)
        {
            layout.EndLine(width);
            foreach (ref var spot in layout.Spots[from..]) (spot.X, spot.Line) = (spot.X - pen, layout.LineCount);
            (_break, _last, _hasWord) = (null, null, false);
        }
    }
}
