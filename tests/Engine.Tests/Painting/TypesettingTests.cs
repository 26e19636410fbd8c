/*
 * Checks measuring, line breaking and balancing of text by comparing measured widths with each
 * other, so that few numbers depend on the font. Measure gives the size of a text, with or without
 * a limit to its width, while Set fills a layout that can then be balanced. Taking 1 off a
 * measured width is the way these tests force a break.
 */
using Engine.Painting.Text;

namespace Engine.Tests.Painting;

public sealed class TypesettingTests
{
    private static readonly TextStyle Body = new() { Size = 20 };
    private readonly Typesetter _typesetter = new();

    [Fact]
    public void A_text_fits_the_width_that_was_measured_for_it_and_wraps_when_a_little_is_missing()
    {
        const string text = "Thirteen rooms, eleven candles, one broken chair.";
        var size = _typesetter.Measure(text, Body);
        Assert.InRange(size.X, 440, 500);
        Assert.Equal(27.2f, size.Y, 3);
        // The measured width itself must be enough room, or a label sized to its text would wrap.
        Assert.Equal(size, _typesetter.Measure(text, Body, size.X));
        var wrapped = _typesetter.Measure(text, Body, size.X - 1);
        Assert.Equal(2 * size.Y, wrapped.Y, 3);
        // The wrapped text is as wide as its longer line, and the space at the break does not
        // count.
        Assert.Equal(_typesetter.Measure("Thirteen rooms, eleven candles, one broken", Body).X, wrapped.X, 3);
    }

    /// <summary>
    /// An empty line between two breaks counts, an empty text has none. The long word needs three
    /// lines by itself. After "so" it first moves to a line of its own and is broken only there,
    /// which makes four.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("one\ntwo", 2)]
    [InlineData("one\n\nthree", 3)]
    [InlineData("a b c d e f", 1)]
    [InlineData("Donaudampfschifffahrt", 3)]
    [InlineData("so Donaudampfschifffahrt", 4)]
    public void Lines_break_where_the_text_says_between_words_and_inside_a_word_only_if_it_must(string text, int lines)
    {
        var layout = new TextLayout();
        _typesetter.Set(layout, text, Body, room: 100);
        Assert.Equal(lines, layout.LineCount);
        Assert.InRange(layout.Width, 0, 100.1f);
    }

    /// <summary>
    /// "5 s" stays together, so the 5 moves down as well. "rooms" is not taken for a unit, and the
    /// 5 stays on the first line.
    /// </summary>
    [Theory]
    [InlineData("One ring every 5 s", "One ring every")]
    [InlineData("One ring in 5 rooms", "One ring in 5")]
    public void A_unit_goes_to_the_next_line_with_its_number(string text, string firstLine)
    {
        var wrapped = _typesetter.Measure(text, Body, _typesetter.Measure(text, Body).X - 1);
        Assert.Equal(_typesetter.Measure(firstLine, Body).X, wrapped.X, 3);
    }

    [Fact]
    public void Balanced_lines_leave_no_word_alone_need_no_further_line_and_use_their_room()
    {
        const string text = "The walls had nowhere to be, so they left.";
        float room = _typesetter.Measure(text, Body).X - 1;
        var layout = new TextLayout();
        _typesetter.Set(layout, text, Body, room);
        // Needs the layout already set with the same text and room. Filled greedily, only "left."
        // would stand on the second line. Balancing narrows the first while two lines remain
        // enough.
        _typesetter.Balance(layout, text, room);
        Assert.Equal(2, layout.LineCount);
        Assert.InRange(layout.Width, room * 0.65f, room * 0.8f);
    }

    /// <summary>
    /// Tags take no width, whether they split a word, make letters clear or lie inside one another.
    /// </summary>
    [Theory]
    [InlineData("Strong against <color=#128CB8>Nerds</color>", "Strong against Nerds")]
    [InlineData("Ne<color=#00000000>rds</color>", "Nerds")]
    [InlineData("<color=#FF0000>a<color=#00FF00>b</color>c</color>", "abc")]
    public void Colours_do_not_move_letters(string coloured, string plain) =>
        Assert.Equal(_typesetter.Measure(plain, Body), _typesetter.Measure(coloured, Body));

    [Fact]
    public void Letters_stand_closer_where_the_font_says_so()
    {
        float pair = _typesetter.Measure("AV", Body).X;
        // The pair must be narrower than its letters measured apart, by more than rounding could
        // explain.
        Assert.True(pair < _typesetter.Measure("A", Body).X + _typesetter.Measure("V", Body).X - 0.5f);
    }
}
