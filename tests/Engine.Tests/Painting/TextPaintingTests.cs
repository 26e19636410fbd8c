/*
 * Follows text from typesetter to quads. A Typesetter fills the layout, the TextPainter writes it
 * as quads, and the tests read their number, order and colours. Layout and quad list are used
 * again from one text to the next, which is what makes drawing without new memory possible.
 */
using Engine.Painting;
using Engine.Painting.Text;

namespace Engine.Tests.Painting;

public sealed class TextPaintingTests
{
    private readonly Atlas _atlas = new(512);
    private readonly Typesetter _typesetter = new();
    private readonly TextLayout _layout = new();
    private readonly QuadList _quads = new();
    private readonly TextPainter _painter;

    public TextPaintingTests() => _painter = new TextPainter(_atlas);

    [Fact]
    public void A_changing_number_neither_paints_nor_allocates_once_its_digits_are_known()
    {
        var style = new TextStyle { Size = 18, Weight = FontWeight.Bold, Line = 2.6f };
        // The first round may paint digits and let buffers grow. The second shows the same numbers
        // and must do neither.
        for (int number = 0; number < 2000; number++) Show(number, style);
        int version = _atlas.Pages.Single().Version;
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int number = 0; number < 2000; number++) Show(number, style);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(version, _atlas.Pages.Single().Version);
    }

    [Fact]
    public void All_lines_lie_below_all_faces_and_clear_letters_show_neither()
    {
        var style = new TextStyle { Line = 3, Face = Rgba.White, LineColour = new Rgba(1, 2, 3) };
        _typesetter.Set(_layout, "ab<color=#00000000>cd</color>", style);
        _painter.Write(_layout, default, 1, _quads);
        // Four quads for two visible letters: both lines come first, so no letter's line covers
        // its neighbour's face. The clear colour of "cd" takes away the line as well as the face.
        Assert.Equal([style.LineColour, style.LineColour, Rgba.White, Rgba.White], _quads.Span.ToArray().Select(quad => quad.TopColour));
    }

    [Theory]
    [InlineData("<color=red>x")]
    [InlineData("<color=#12345>x")]
    [InlineData("2 < 3")]
    [InlineData("<")]
    public void What_only_looks_like_a_colour_is_shown(string text)
    {
        _typesetter.Set(_layout, text, new TextStyle());
        _painter.Write(_layout, default, 1, _quads);
        // A tag that cannot be read is shown letter by letter, and spaces give no quad:
        // "<color=red>x" makes 12, "2 < 3" makes 3.
        Assert.Equal(text.Count(letter => letter != ' '), _quads.Count);
    }

    [Fact]
    public void Two_colours_meet_at_the_same_height_in_every_letter()
    {
        var style = new TextStyle { Size = 40, Face = new Shade(new Rgba(150, 50, 0), new Rgba(50, 150, 0)) };
        _typesetter.Set(_layout, "Cry", style);
        _painter.Write(_layout, default, 1, _quads);
        var middles = _quads.Span.ToArray().Select(quad => Middle(quad));
        // Halfway between 150 and 50 red is 100. "C", "r" and "y" differ in height and depth, so a
        // shade spread over each letter by itself would miss that.
        Assert.All(middles, red => Assert.InRange(red, 97, 103));

        float Middle(Quad quad)
        {
            // Heights grow upwards and the text hangs down from 0, so its middle is negative.
            float half = -(_layout.Height / 2 + 0.5f);
            // Reads the red at that height from the quad's two ends. With red 130 at -10 and 70 at
            // -40, a middle of -25 gives 130 - 60 * 15 / 30 = 100.
            return quad.TopColour.R + (quad.BottomColour.R - quad.TopColour.R) * (quad.Top - half) / (quad.Top - quad.Bottom);
        }
    }

    private void Show(int number, TextStyle style)
    {
        // Digits go onto the stack, because a string for each number would count as allocated
        // memory in the test above.
        Span<char> digits = stackalloc char[8];
        number.TryFormat(digits, out int length);
        _quads.Clear();
        _typesetter.Set(_layout, digits[..length], style);
        _painter.Write(_layout, new Vector2(10, 100), 1.5f, _quads);
    }
}
