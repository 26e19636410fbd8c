/*
 * Starts games from small saves that name the finished lessons, and checks what the courtyard
 * makes of them: its light and signs, the guests who stay and the pieces of the clock. Two tests
 * go on from there, one through the closing pictures to the end, the other by completing a lesson
 * while the game runs.
 */
using Engine.Rendering;
using Talvik.Tutorials;

namespace Game.Tests.Story;

public class AfterLessonTests
{
    /// <summary>
    /// The ending counts as seen only with the lesson "twelve"; "thirteenth-stroke" alone leaves
    /// the usual light and the greenhouse label.
    /// </summary>
    [Theory]
    [InlineData("thirteenth-stroke", false)]
    [InlineData("twelve", true)]
    public void Whoever_has_seen_the_ending_comes_home_to_a_mended_college_at_night(string lastLesson, bool isOver)
    {
        // With two dollar signs only doubled braces are filled in, so the single braces of the
        // JSON stay as they are.
        using var play = Play.Boot(save:
            $$"""{ "enabled": true, "version": 1, "tutorials": { "completedTutorials": ["{{lastLesson}}"] } }""");
        Assert.Equal(isOver, play.Ui.TryFind("labels/greenhouse") == null); // it says that the greenhouse is boarded up
        var light = play.Asset<Lighting>(isOver ? "lights/animatics/homecoming" : "lights/courtyard");
        Assert.Equal(light.RoomSun, play.Service<Stage>().Light.RoomSun);
    }

    [Fact]
    public void The_closing_pictures_lead_home_to_the_end_and_nobody_is_sent_out_again()
    {
        using var play = Play.Boot(lessons: true, save: """
            { "enabled": true, "version": 1, "tutorials": { "completedTutorials": ["opening-run", "first-return", "thirteenth-stroke"] } }
            """);
        play.WaitFor(() => play.Ui.TryFind("box/line") != null);
        play.For(2);
        play.Ui.Click("top/skip");
        var lines = new List<string>();
        // At most 100 rounds of half a second, so 50 seconds; the limit keeps the test from
        // hanging if the end never comes.
        for (int i = 0; i < 100 && !play.Ui.Texts().Contains("The End"); i++)
        {
            play.For(0.5f);
            // Between lines there is no box to read and nothing to press, so only time passes. A
            // line may be noted twice, which does no harm, as the check only looks for one among
            // them.
            if (play.Ui.TryFind("box/line") == null) continue;
            lines.Add(play.Ui.Read("box/line"));
            play.Press("<Keyboard>/space");
        }
        Assert.Contains("Attention, please. Did anybody catch the bus?", lines);
        play.Ui.Click("credits/panel/close");
        play.For(5);
        // The play sign shows that the player is back in the courtyard five seconds after closing
        // the credits.
        Assert.NotNull(play.Ui.TryFind("signs/play"));
    }

    [Fact]
    public void Whoever_has_come_to_the_gate_stays_in_the_courtyard_and_so_does_what_was_found()
    {
        // The names of lessons and guests need not be the same: "landlord-at-the-gate" brings the
        // guest "landlord".
        using var play = Play.Boot(save:
            """{ "enabled": true, "version": 1, "tutorials": { "completedTutorials": ["landlord-at-the-gate", "crypt-case-1"] } }""");
        Assert.Equal(["landlord", "crypt-case-1"],
            play.Find("guests").Children.Where(static guest => guest.Active).Select(static guest => guest.Name));
    }

    [Fact]
    public void A_piece_of_the_clock_flies_to_the_tower_as_soon_as_its_guest_has_talked()
    {
        using var play = Play.Boot(save: """
            { "enabled": true, "version": 1, "tutorials": { "completedTutorials": ["count-on-the-way", "landlord-at-the-gate"] } }
            """);
        var pieces = play.Find("clock-tower/body/pieces").Children;
        Assert.Equal(["hour"], Shown());

        // Completes the lesson at once instead of playing the talk.
        play.Service<FtueService>().DebugCompleteTutorial(play.Asset<TutorialDefinition>("tutorials/count-at-the-gate"));
        var minute = pieces.Single(static piece => piece.Name == "minute").Transform;
        // The start is taken after a short moment, when the piece has been set on its way; it must
        // then be more than 2 units from there three seconds later.
        play.For(0.1f);
        var start = minute.Position;
        play.For(3);
        Assert.Equal(["hour", "minute"], Shown());
        Assert.True(Vector3.Distance(start, minute.Position) > 2, $"from {start} to {minute.Position}");

        // Looks at the pieces anew at each call, so the same helper serves before and after the
        // flight.
        IEnumerable<string> Shown() => pieces.Where(static piece => piece.Active).Select(static piece => piece.Name);
    }
}
