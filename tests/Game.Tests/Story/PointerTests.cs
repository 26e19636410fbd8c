/*
 * Tests the finger that points at a target and locks the rest of the screen, and beside it the
 * anchors, popups and cutscene that lessons show. Most tests open a small story scene, call the
 * service behind play.Lessons() directly and then click, press keys or let time pass. The two
 * tests about the map play a real run instead, since the map has to be opened from there. Steps of
 * lessons go through play.Teach, and play.IsTeaching tells whether they are over.
 */
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Runs;
using Talvik.Common.Tween;
using Talvik.Common.UI;
using Talvik.Config;
using Talvik.Encounters;
using Talvik.Screens.Guidance;
using Talvik.Time;
using Talvik.Tutorials;
using Talvik.UI;

namespace Game.Tests.Story;

public class PointerTests
{
    [Fact]
    public void Only_the_hole_takes_a_click_and_it_follows_a_resized_window()
    {
        using var play = Play.Scene("tests/story");
        var (auto, speed) = (play.Ui.Get<Toggle>("hud/auto"), play.Ui.Get<Button>("hud/speed"));
        int taps = 0, strays = 0;
        speed.Clicked.Subscribe(_ => strays++);
        // With a click count of 0 the finger shows "x0" and still reports the tap through its
        // callback. Taps counts that callback, while auto.On shows that the click also reached the
        // toggle itself.
        play.Lessons().ShowFingerPointer(auto, () => taps++, clickCount: 0);
        play.Frame();
        Assert.Equal("x0", play.Ui.Read("finger/counter"));
        play.Ui.ClickAt(UIUtils.GetScreenRect(speed.Rect).Middle);
        Assert.Equal((0, 0, false), (taps, strays, auto.On));
        play.For(0.1f);
        Assert.True(play.Ui.Find("finger").Transform.LocalScale.X > 1.1f, "the finger does not answer a click beside its target");
        // One of the panes around the hole. It flashes above an alpha of 0.3 after the stray click
        // and is back at 0 a second later, so the lock is seen only when someone runs into it.
        var rest = play.Ui.Find("finger").Parent!.Find("left")!.Get<Image>()!;
        Assert.True(rest.Colour.A > 0.3f, "one cannot see what is locked");
        play.For(1);
        Assert.Equal(0, rest.Colour.A);

        var hand = UIUtils.GetScreenRect((UiRect)play.Ui.Find("finger/mirror/hand").Transform);
        Assert.NotEqual("hand", GameUi.Current.TopHit(hand.Middle)?.Object.Name); // or it would take clicks on a target below it

        // The window changes size while the finger is up. The click goes to where the toggle lies
        // now, so it gets through only if the hole was laid out anew.
        GameScreen.Size = new Vector2(2000, 800);
        play.For(0.1f);
        play.Ui.ClickAt(UIUtils.GetScreenRect(auto.Rect).Middle);
        Assert.Equal((1, true), (taps, auto.On));
    }

    [Fact]
    public void The_hand_hides_no_words_also_when_its_target_comes_to_them()
    {
        using var play = Play.Scene("tests/story");
        var speed = play.Ui.Get<Button>("hud/speed").Rect;
        var words = play.Ui.Find("hud").GetAllBelow<Label>().Find(static label => label.Text == "You")!.Rect;
        speed.ScreenPosition = new Vector2(300, 300);
        words.ScreenPosition = new Vector2(700, 400);
        play.Lessons().ShowFingerPointer(speed, callback: null);
        play.For(0.5f);
        // The target moves to the same x as the words, 100 away from them in height, after the
        // hand has already settled elsewhere. The hand must therefore choose its place again and
        // not just once on being shown.
        speed.ScreenPosition = new Vector2(700, 300);
        play.For(0.5f);
        var (hand, hidden) = ((UiRect)play.Ui.Find("finger/mirror/hand").Transform, UIUtils.GetScreenRect(words));
        // Tries three points along the middle of the label. For words that reach from 600 to 800
        // they lie at 620, 700 and 780.
        Assert.All([0.1f, 0.5f, 0.9f], share =>
            Assert.False(hand.Contains(new Vector2(float.Lerp(hidden.Left, hidden.Right, share), hidden.Middle.Y))));
    }

    /// <param name="seen">How many pixels of the target are still on the screen.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void A_target_that_cannot_be_reached_locks_nobody_out(float seen)
    {
        using var play = Play.Scene("tests/story");
        var speed = play.Ui.Get<Button>("hud/speed");
        play.Lessons().ShowFingerPointer(speed);
        // Moves the left edge to the screen's width minus seen. With a width of 1000, a left edge
        // at 300 and 5 pixels to be seen, the shift is 695 and the edge lands at 995. With 0 it
        // lands at 1000, just outside.
        speed.Rect.AnchoredPosition += new Vector2(GameScreen.Width - seen - UIUtils.GetScreenRect(speed.Rect).Left, 0);
        play.For(0.1f);
        play.Ui.Click("hud/auto");

        speed.Object.Destroy();
        play.For(0.1f);
        Assert.Null(play.Lessons().FingerPointer);
    }

    [Fact]
    public void A_button_that_has_to_be_held_is_held_through_the_finger()
    {
        using var play = Play.Scene("tests/story");
        var speed = play.Ui.Get<Button>("hud/speed");
        int held = 0;
        speed.Object.Add<HoldToSelect>().ObserveSelected().Subscribe(_ => held++);
        play.Lessons().ShowFingerPointer(speed);
        play.Frame();
        // A short click on the target is not a hold, so the count stays at 0 even after a second.
        // FollowFinger does what the finger asks for and brings the first hold.
        play.Ui.ClickAt(play.FingerTarget!.Value);
        play.For(1);
        Assert.Equal(0, held);
        play.FollowFinger();
        Assert.Equal(1, held);

        play.Press("<Keyboard>/tab");
        play.Press("<Keyboard>/enter");
        play.For(1);
        Assert.Equal(2, held);

        // The count runs on through the test: 1 by the finger, 2 by the keyboard and 3 by auto
        // play, which has to hold the button as well instead of tapping it.
        play.Service<IConfigService>().UpsertConfig(new TutorialConfig { AutoPlayTutorial = true });
        play.Lessons().ShowFingerPointer(speed);
        play.For(1);
        Assert.Equal(3, held);
    }

    [Fact]
    public void Pause_stays_within_reach_under_the_finger()
    {
        using var play = Play.Scene("tests/story");
        play.Lessons().ShowFingerPointer(play.Ui.Get<Button>("hud/speed"));
        play.For(0.1f);
        play.Press("<Keyboard>/escape");
        Assert.True(play.Service<TimeService>().IsPaused);
    }

    /// <summary>Its way back lies where the pause button is, which is shown above a finger that blocks the screen.</summary>
    [Fact]
    public void A_map_that_hides_the_target_can_be_closed()
    {
        using var play = Play.Boot();
        var player = new RunPlayer(play);
        player.Enter(RunPlayer.Choose(play, "haunted-house", level: 0));
        // The condition is the deed itself: the click is tried over and over until the map button
        // can be pressed.
        player.Until(() => player.TryClick("extras/map"));
        play.Lessons().ShowFingerPointer(play.Ui.Get<Button>("heroes/hero-panel/button"));
        play.For(0.5f);
        play.Visit("map/back");
        Assert.Null(play.Ui.TryFind("map/back"));
        Assert.NotNull(play.FingerTarget);
    }

    /// <summary>The game stands still behind the map, so that the lesson would wait for ever.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_map_that_was_opened_just_when_a_lesson_began_to_wait_can_be_closed(bool inAFight)
    {
        using var play = Play.Boot();
        var player = new RunPlayer(play);
        player.Enter(RunPlayer.Choose(play, "haunted-house", level: 0));
        // The state of the fight is asked first, so the map is clicked only in the state that the
        // case wants. The step then waits 1 second, and the map closes after half of it, while the
        // lesson is still waiting.
        player.Until(() => play.Service<EncounterService>().InEvent == inAFight && player.TryClick("extras/map"));
        play.Teach(new AwardInventoryItemStep().With("delay", 1f));
        play.For(0.5f);
        play.Ui.Click("map/back");
        play.For(2);
        Assert.Null(play.Ui.TryFind("map/back"));
        Assert.False(play.IsTeaching());
    }

    [Fact]
    public void Auto_play_taps_each_finger_once_and_none_that_was_withdrawn()
    {
        using var play = Play.Scene("tests/story");
        play.Service<IConfigService>().UpsertConfig(new TutorialConfig { AutoPlayTutorial = true });
        var rect = play.Ui.Get<Button>("hud/speed").Rect;
        int taps = 0;
        // The withdrawn finger would add 10 and the second adds 1, so the sum tells them apart: 11
        // would mean that both were tapped, and 2 that the second was tapped twice.
        play.Lessons().ShowFingerPointer(rect, () => taps += 10);
        play.Lessons().CancelFingerPointer();
        play.For(0.1f);
        play.Lessons().ShowFingerPointer(rect, () => taps++);
        play.For(0.1f);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void The_first_anchor_of_an_id_keeps_it()
    {
        using var play = Play.Scene("tests/story");
        var first = play.Ui.Find("hud/speed").Add(new TutorialUI().With("id", "twin"));
        var second = play.Ui.Find("strength/power").Add(new TutorialUI().With("id", "twin"));
        Assert.True(play.Problems.Remove("Duplicate tutorial button twin"));
        // The twin that came second goes first. Its end must not take the entry of the first away,
        // which is why the id is looked up again before the first one is destroyed too.
        second.Object.DestroyNow();
        Assert.Same(first, play.Lessons().ObserveTutorialUI("twin").Now());
        first.Object.DestroyNow();
        Assert.Null(play.Lessons().ObserveTutorialUI("twin").Now());
    }

    [Fact]
    public void The_chart_of_combos_is_read_page_by_page_and_opens_at_the_first_again()
    {
        using var play = Play.Scene("tests/story");
        // The second round shows that the chart begins with "Next" again and does not stay on the
        // page with "Ok". Time stands still on both pages and runs again after the last click.
        for (int round = 0; round < 2; round++)
        {
            play.Teach(new ShowComboFtuePopupStep().With("pauseGame", true));
            play.For(0.4f);
            foreach (string caption in new[] { "Next", "Ok" })
            {
                Assert.Equal((caption, 0f), (play.Ui.Read("combo-lesson/panel/dismiss"), GameTime.Scale));
                play.Ui.Click("combo-lesson/panel/dismiss");
            }
            Assert.Equal((false, 1f), (play.IsTeaching(), GameTime.Scale));
        }
    }

    [Fact]
    public void The_other_popups_close_by_what_they_offer()
    {
        using var play = Play.Scene("tests/story");
        play.Teach(new ShowPostFtuePopupStep());
        play.For(0.4f);
        play.Ui.Click("after-lessons/panel/dismiss");
        Assert.False(play.IsTeaching());

        play.Lessons().ShowEndGamePopup();
        play.For(0.4f);
        play.Ui.ClickAt(new Vector2(20, 20));
        play.For(0.4f);
        Assert.Null(play.Ui.TryFind("not-here-yet"));
    }

    [Fact]
    public void A_cutscene_ends_with_its_clip_and_leaves_the_hiding_to_its_callback()
    {
        using var play = Play.Scene("tests/story");
        var screen = new SceneObject("cutscene", play.Place);
        var clip = screen.Add(new TweenerOfOneSecond());
        // The view model is put together by hand, with the speed button borrowed as its skip
        // button. The clip lasts one second, so 1.2 seconds see it through.
        screen.Add(new IntroCutsceneViewModel().With("animation", clip).With("skipButton", play.Ui.Get<Button>("hud/speed")));
        play.Frame();
        int ends = 0;
        play.Lessons().ShowIntroCutscene(() => ends++);
        play.For(1.2f);
        Assert.Equal((1, true), (ends, screen.Active));

        // Without a callback nobody else would hide the screen, so here it goes by itself, and
        // does so at once when skipped.
        play.Lessons().ShowIntroCutscene();
        play.Ui.Click("hud/speed");
        Assert.False(screen.Active);
    }

    /// <summary>
    /// Stands in for a real animation: it changes nothing, so there is no state to restore, and its
    /// end comes after a second or when the token is cancelled.
    /// </summary>
    private sealed class TweenerOfOneSecond : AbstractTweener
    {
        public override void RestoreState()
        {
        }

        protected override async Task PlayImpl(CancellationToken cancellationToken) => await Wait.RealSeconds(1, cancellationToken);
    }
}
