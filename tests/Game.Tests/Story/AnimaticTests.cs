/*
 * Plays the "intro" and "closing" animatics in a scene and checks that the pictures stage-1 to
 * stage-8 follow one another, by clicks or by themselves, and that the callback for the end runs
 * just once. Each test begins with Show, which starts the animatic and returns when its first line
 * is on screen; after that the tests let time pass, click, and look at the active roots.
 */
using R3;
using Talvik.Analytics;
using Talvik.Animatics;
using Talvik.Dialogue;

namespace Game.Tests.Story;

public class AnimaticTests
{
    [Theory]
    [InlineData("intro", "This is Wendeck College.", "Come home.")]
    [InlineData("closing", "Hour hand.", "big kettle")]
    public void An_animatic_is_clicked_through_in_eight_pictures(string name, string first, string last)
    {
        using var play = Play.Scene("tests/story");
        int ends = 0;
        Show(play, name, () => ends++);
        var lines = new List<string>();
        for (int stage = 1; stage <= 8; stage++)
        {
            play.For(2.2f);
            Assert.Equal([$"stage-{stage}"],
                play.Place.Roots.Where(root => root.Active && root.Name.StartsWith("stage-")).Select(root => root.Name));
            // The line has to be read before the click, which already leads on to the next
            // picture.
            lines.Add(play.Ui.Read("box/line"));
            play.Ui.Click("dialogue/continue");
        }
        play.For(0.2f);
        Assert.Equal(1, ends);
        Assert.Contains(first, lines[0]);
        Assert.Contains(last, lines[^1]);
    }

    [Fact]
    public void A_picture_goes_on_by_itself_and_skipping_leaves_nothing_running()
    {
        using var play = Play.Scene("tests/story");
        int ends = 0;
        Show(play, "intro", () => ends++);
        play.For(6);
        Assert.True(play.Find("stage-1").Active);
        play.Until(() => play.Find("stage-2").Active, seconds: 10);

        play.Ui.Click("top/skip");
        play.For(20);
        Assert.Equal(1, ends);
        Assert.False(play.Service<DialogueService>().ObserveDialogueActive().Now());
        Assert.False(play.Find("stage-3").Active);
    }

    [Fact]
    public void The_last_words_of_the_story_leave_the_night_to_itself()
    {
        using var play = Play.Scene("tests/story");
        int ends = 0;
        Show(play, "closing", () => ends++);
        // Seven clicks lead to stage-8, whose line is left unclicked: it can still be read after 6
        // seconds and is gone after 9, while the picture stays and the end comes later by itself.
        for (int stage = 1; stage <= 7; stage++)
        {
            play.For(2.2f);
            play.Ui.Click("dialogue/continue");
        }
        play.For(6);
        Assert.Contains("big kettle", play.Ui.Read("box/line"));
        play.For(3);
        Assert.Null(play.Ui.TryFind("box/line"));
        Assert.Equal((true, 0), (play.Find("stage-8").Active, ends));
        play.Until(() => ends == 1, seconds: 40);
    }

    private static void Show(Play play, string name, OnAnimaticComplete ended)
    {
        var (animatics, animatic) = (play.Service<AnimaticService>(), play.Asset<AnimaticConfig>($"animatics/{name}"));
        play.Service<AnalyticsService>().Initialise();
        Assert.True(animatics.ShowAnimatic(animatic, ended));
        // A second request while the first is running must be turned down, and its callback must
        // not run.
        Assert.False(animatics.ShowAnimatic(animatic, () => Assert.Fail("It was refused.")));
        play.Problems.Remove("Tried to change environment while still loading!");
        play.WaitFor(() => play.Ui.TryFind("box/line") != null);
    }
}
