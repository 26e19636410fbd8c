/*
 * Checks what UiProbe's proofreading reports about texts on a screen. Each test writes a small
 * piece of screen content, lets a ScreenFixture lay it out in a window of 1280 by 720, and reads
 * the faults from the fixture's probe. The first test feeds in one content string per case and
 * expects one kind of fault or none. The second compares proofreading at the present size with
 * proofreading at all sizes.
 */
using Engine.Ui;

namespace Engine.Tests.Ui;

public class ProofreadingTests
{
    /// <summary>
    /// One label at 100, 100 without a size of its own. The cases set it in a mask 150 wide, which
    /// leaves it only 50, or lay a second part across it from 220 on.
    /// </summary>
    private const string Wide = """ "/a": { "UiRect": "left 100, top 100", "Label": { "text": "Increase the rank" } } """;

    [Theory]
    [InlineData(TextFaultKind.Overflows, """ "/a": { "UiRect": "left 9 60, top 9 30", "Label": { "text": "Increase", "wraps": false } } """)]
    [InlineData(TextFaultKind.Overflows, """ "/chip": { "UiRect": "left 60 120, top 60 80", "Image": { "sprite": "button" }, """
        + """ "/a": { "UiRect": "left 9, top 9", "Label": { "text": "Increase the rank" } } } """)]
    [InlineData(TextFaultKind.Cut, """ "/a": { "UiRect": "right -20, top 9", "Label": { "text": "Increase" } } """)]
    [InlineData(TextFaultKind.Cut, """ "/mask": { "UiRect": "left 0 150, top 0 200", "Mask": { }, """ + Wide + "}")]
    [InlineData(TextFaultKind.Overlaps, Wide + """, "/b": { "UiRect": "left 220, top 104", "Label": { "text": "12,480" } } """)]
    [InlineData(TextFaultKind.Covered, Wide + """, "/b": { "UiRect": "left 220 60, top 90 60", "Image": { "sprite": "badge" } } """)]
    [InlineData(TextFaultKind.BrokenWord, """ "/a": { "UiRect": "left 9 60, top 9", "Label": { "text": "Supercharge" } } """)]
    [InlineData(TextFaultKind.TooSmall, """ "/a": { "UiRect": "left 9 130, top 9 22", "Label": { "text": "Increase the rank" } } """)]
    [InlineData(TextFaultKind.ShowsId, """ "/a": { "Label": { "text": "Costs 5 SoftCurrency" } } """)]
    [InlineData(TextFaultKind.ShowsId, """ "/a": { "Label": { "text": "level-notes" } } """)]
    [InlineData(TextFaultKind.ShowsId, """ "/a": { "Label": { "text": "21.400002" } } """)]
    [InlineData(null, """ "/a": { "Label": { "text": "A <color=#FF0000>half-time</color> talk: 3/12, 1.5x." } } """)]
    [InlineData(null, """ "/a": { "Label": { "text": "SoftCurrency" } }, "/veil": { "UiRect": "fill", "Image": { "sprite": "veil" } } """)]
    [InlineData(null, """ "/view": { "UiRect": "left 0 400, top 0 112", "Mask": { }, "ScrollView": { "content": "list" }, """
        + """ "/list": { "UiRect": "fill, top 0 900", """ + Wide + "} }")]
    public void A_text_is_blamed_for_what_a_player_would_see(TextFaultKind? expected, string content)
    {
        using var screen = new ScreenFixture(content);
        // SingleOrDefault throws on two faults, so a case also fails if its text is blamed twice.
        // Null stands for no fault.
        Assert.Equal(expected, screen.Probe.Proofread().SingleOrDefault()?.Kind);
    }

    [Fact]
    public void Texts_that_meet_only_in_another_shape_of_window_are_found_there()
    {
        // At 1280 the middle is 640, so "/b" is centred on 490, left of where "/a" begins. A wider
        // shape moves the middle, and "/b" with it, towards "/a", which keeps to the left edge.
        using var screen = new ScreenFixture("""
            "/a": { "UiRect": "left 640, top 9", "Label": { "text": "Heroes found" } },
            "/b": { "UiRect": "centre -150, top 9", "Label": { "text": "Summons" } }
            """);
        Assert.Empty(screen.Probe.Proofread());
        Assert.EndsWith("2560x1080", Assert.Single(screen.Probe.ProofreadAtAllSizes()).Detail);
        // The size is static, so trying other windows must leave it as it was.
        Assert.Equal(GameScreen.Design, GameScreen.Size);
    }
}
