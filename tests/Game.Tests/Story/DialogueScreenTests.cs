/*
 * Sets a dialogue and then watches the screen as a player would, by the text in the box, the
 * figures on the stage and what a click or a key does next. A line is written out over time, so
 * the same click can mean two things: finish the writing, or go on. How long a test waits before
 * it clicks therefore decides what it proves. The last two tests switch on auto play, in a story
 * scene and in the college.
 */
using Engine.Ui;
using Talvik.Dialogue;
using Talvik.Hub;
using Talvik.Settings;
using Talvik.Time;
using Talvik.UI;

namespace Game.Tests.Story;

public class DialogueScreenTests
{
    [Fact]
    public void The_first_click_writes_a_line_out_and_the_second_goes_on_while_time_stands_still()
    {
        using var play = Play.Scene("tests/story");
        bool over = false;
        // Paused before the dialogue begins, so the writing and the clicks must work without game
        // time.
        play.Service<TimeService>().PauseGame();
        play.Service<DialogueService>().SetDialogue(
            Teaching.Lines(play.Hero("Bruna").Config, "Knock first, for this door opens outwards.", "Sorry."), () => over = true);
        play.For(0.1f);
        Assert.Equal("Bruna", play.Ui.Read("box/name"));
        Assert.NotNull(play.Ui.TryFind("stage/hero"));
        Assert.Null(play.Ui.TryFind("stage/other"));
        play.Ui.Click("dialogue/continue");
        Assert.Equal("Knock first, for this door opens outwards.", play.Ui.Read("box/line"));
        Assert.NotNull(play.Ui.TryFind("box/more"));

        // Space does what the click does. A second later the short line is written out, yet it
        // stays until one more press, which ends the dialogue at once.
        play.Press("<Keyboard>/space");
        play.For(1);
        Assert.Equal(("Sorry.", false), (play.Ui.Read("box/line"), over));
        Assert.Null(play.Ui.TryFind("box/more"));
        play.Ui.Click("dialogue/continue");
        Assert.True(over);
    }

    [Fact]
    public void One_click_is_enough_as_soon_as_the_last_letter_stands_there()
    {
        using var play = Play.Scene("tests/story");
        play.Service<DialogueService>().SetDialogue(Teaching.Lines(null, "Ask what happened to the last guest.", "Sorry."));
        play.Until(() => play.Ui.Read("box/line") == "Ask what happened to the last guest.", seconds: 5);
        play.Ui.Click("dialogue/continue");
        play.For(1);
        Assert.Equal("Sorry.", play.Ui.Read("box/line"));
    }

    [Fact]
    public void A_click_right_after_a_stutter_does_not_close_a_line_whose_end_has_only_just_appeared()
    {
        using var play = Play.Scene("tests/story");
        play.Service<DialogueService>().SetDialogue(Teaching.Lines(null, "Ask what happened to the last guest.", "Sorry."));
        play.For(0.1f);
        // Long frames bring the end of the line in one leap, so a player may click at what still
        // seemed unfinished. That click is swallowed and the next goes on. The limit of 20 keeps
        // the loop finite, should the text never be completed.
        for (int slowFrames = 0; slowFrames < 20 && play.Ui.Read("box/line") != "Ask what happened to the last guest."; slowFrames++)
            play.Host.Step(2);
        play.Ui.Click("dialogue/continue");
        Assert.Equal("Ask what happened to the last guest.", play.Ui.Read("box/line"));
        play.Ui.Click("dialogue/continue");
        play.For(1);
        Assert.Equal("Sorry.", play.Ui.Read("box/line"));
    }

    [Fact]
    public void Whoever_clicks_on_after_the_last_line_does_not_press_what_lay_below()
    {
        using var play = Play.Boot();
        play.Service<DialogueService>().SetDialogue(Teaching.Lines(null, "Sorry."));
        play.For(2);
        var place = new Vector2(GameScreen.Width - 100, 70); // where Play is
        // One click closes the written line; the later ones fall where Play lies and must not
        // press it. The named click at the end shows that Play does answer, so the quiet before
        // was no dead button.
        for (int click = 0; click < 4; click++)
        {
            play.Ui.ClickAt(place);
            play.For(0.4f);
        }
        Assert.Null(play.Service<DialogueService>().ObserveDialogueScreenModel().Now());
        Assert.Equal(FrontEndScreenType.Hub, play.Service<FrontendNavigationService>().ObserveActiveScreen().Now());

        play.Ui.Click("play"); // the pointer moves there
        Assert.NotEqual(FrontEndScreenType.Hub, play.Service<FrontendNavigationService>().ObserveActiveScreen().Now());
    }

    [Fact]
    public void Whoever_spoke_last_on_the_other_side_stays_to_listen()
    {
        using var play = Play.Scene("tests/story");
        play.Service<DialogueService>().SetDialogue(play.Asset<DialogueGraph>("dialogues/lab-open"));
        List<string> listeners = [];
        for (int line = 1; line <= 3; line++)
        {
            play.For(0.1f);
            // Noted before the clicks, while the line is up: nobody listens to the first, and
            // after that the side that spoke before does. Of the two clicks below, one writes the
            // line out and the other goes on.
            listeners.Add(string.Join(' ', new[] { "hero-listens", "other-listens" }.Where(side => play.Ui.TryFind("stage/" + side) != null)));
            play.Ui.Click("dialogue/continue");
            play.For(0.5f);
            play.Ui.Click("dialogue/continue");
        }
        Assert.Equal(["", "other-listens", "hero-listens"], listeners);
    }

    [Fact]
    public void Under_auto_play_long_lines_stay_six_seconds_and_then_four_and_short_ones_until_they_are_read()
    {
        string one = string.Join(' ', Enumerable.Repeat("One", 25)), two = string.Join(' ', Enumerable.Repeat("Two", 25));
        using var play = Play.Scene("tests/story");
        play.Service<SettingsService>().SetAutoPlayActive(true);
        play.Service<DialogueService>().SetDialogue(Teaching.Lines(null, one, two, "Three"));
        // Counted from the start: at 5 seconds one is left of six, at 5.8 the number is gone, and
        // at 9.5 the second line is in its last half second of four. After the click there, the
        // short line comes and goes by itself before 12.
        play.For(5);
        Assert.Equal((one, "Next in 1"), (play.Ui.Read("box/line"), play.Ui.Read("box/countdown")));
        play.For(0.8f);
        Assert.Equal("Next", play.Ui.Read("box/countdown"));
        play.For(3.7f);
        Assert.Equal(two, play.Ui.Read("box/line"));
        play.Ui.Click("dialogue/continue");
        play.For(1.5f);
        Assert.Equal("Three", play.Ui.Read("box/line"));
        play.For(1);
        Assert.Null(play.Ui.TryFind("dialogue/continue"));
    }

    [Fact]
    public void In_the_college_auto_play_turns_no_page()
    {
        using var play = Play.Boot();
        play.Service<SettingsService>().SetAutoPlayActive(true);
        play.Service<DialogueService>().SetDialogue(Teaching.Lines(null, "One", "Two"));
        // Far longer than the six seconds a long line gets in the story scene, so a page that
        // turned by itself would be seen.
        play.For(30);
        Assert.Equal("One", play.Ui.Read("box/line"));
        Assert.Null(play.Ui.TryFind("box/countdown"));
    }
}
