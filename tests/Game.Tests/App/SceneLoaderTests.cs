/*
 * Changes places through SceneLoaderService in a running game and watches what the player would
 * see meanwhile. Go starts a change and returns at once, so each test then lets frames pass until
 * a scene, a screen or a callback shows how far it has come. IsCovered tells whether the curtain's
 * page hides the screen. Unless a test boots its own game, Start puts it into the abilities scene,
 * which makes Hub the other place and Trial the one to come back to.
 */
using Engine.Cameras;
using Engine.Figures;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Analytics;
using Talvik.Delivery;
using Talvik.Files;
using Talvik.Scenes;
using Talvik.Time;
using Talvik.UI;
using Talvik.Worlds;

namespace Game.Tests.App;

public class SceneLoaderTests
{
    private const string Hub = "scenes/hub", Trial = "scenes/abilities", Busy = "Tried to change environment while still loading!";

    [Fact]
    public void Nobody_sees_an_empty_world_while_places_change_even_when_the_game_stands_still()
    {
        using var play = Start();
        // The change must not depend on game time, which stands still from here on.
        play.Service<TimeService>().PauseGame();
        var order = new List<string>();
        var loader = Go(play, Hub, () => order.Add(play.Place.Name), () => order.Add(play.Place.Name));
        bool arrived = false;
        using var subscription = loader.Revealed.Subscribe(_ => arrived = true);
        float covered = 0, seconds = 0;
        // Looks at each step of the change: either the page covers the screen, or a main camera
        // has a world to show. Each poll counts as a sixtieth of a second.
        play.WaitFor(() =>
        {
            seconds += 1 / 60f;
            if (IsCovered(play)) covered += 1 / 60f;
            else Assert.NotNull(play.Service<CameraSteps>().Main);
            return arrived;
        });
        // When the old place is left, the loading scene is already the active one. On arrival it
        // is the hub.
        Assert.Equal(["scenes/loading", Hub], order);
        Assert.True(seconds >= 0.45, $"The curtain fell too soon, after {seconds} s");
        Assert.True(covered > 0);
    }

    [Fact]
    public void Who_cannot_get_to_a_place_is_told_so_and_comes_home()
    {
        using var play = Start();
        Go(play, "scenes/atlantis", null, () => Assert.Fail("Nobody has arrived there."));
        play.WaitFor(() => play.Ui.TryFind("detour") != null);
        Assert.Contains("Back to the college", play.Ui.Read("detour"));
        play.WaitFor(() => play.Place.Name == Hub);
        play.For(2);
        // The failure may be reported only once, although the way home is a change of places too.
        Assert.Single(play.Problems, problem => problem.Contains("Failed to load scene 'scenes/atlantis'"));
        play.Problems.Clear();

        Go(play, Trial);
        // A failed change must not leave the loader busy, so the next one has to work.
        play.WaitFor(() => play.Place.Name == Trial);
    }

    [Fact]
    public void One_change_of_places_goes_on_at_a_time()
    {
        using var play = Start();
        Go(play, Hub);
        // Refused as busy, so the hub is still where the first change ends.
        Go(play, Trial);
        play.WaitFor(() => play.Place.Name == Hub);
        // The hub is already there, so this is refused for that reason and does not block the
        // change to Trial that follows.
        Go(play, Hub); // the page still slides away
        Go(play, Trial);
        play.For(0.2f);
        // Falls into the change to Trial and gives the second busy message.
        play.Service<SceneLoaderService>().ReloadCurrentScene();
        play.WaitFor(() => play.Place.Name == Trial);
        play.For(2);
        Assert.Equal([Trial], play.Service<SceneLoaderService>().EnvironmentScene is { } place ? [place.Name] : []);
        Assert.Null(play.Ui.TryFind("curtain"));
        Assert.Equal([Busy, "Tried to load scene that's already loaded!", Busy], play.Problems);
        play.Problems.Clear();
    }

    [Fact]
    public void The_old_place_stays_until_the_next_one_is_downloaded()
    {
        using var play = Start();
        play.Service<PlayerSettings>().SetString(ContentCatalogue.TroubleKey, "Broken");
        // Makes changes of place wait for this pack, whose download fails because of the setting
        // above.
        play.Service<SceneLoaderService>().SetDeliveryAssetDependency(new ContentReference("packs/at-start"));
        Go(play, Hub);
        play.For(6);
        Assert.Equal("No network connection", play.Ui.Read("retry/panel/title"));
        // Six seconds on, with the retry panel open, the player must still be in the old place.
        Assert.Equal(Trial, play.Place.Name);

        play.Ui.Click("retry/panel/again");
        play.WaitFor(() => play.Place.Name == Hub);
        play.For(2);
        Go(play, Trial);
        play.For(0.5f);
        // The pack has arrived by now, so a second trip must not show the download screen.
        Assert.Null(play.Ui.TryFind("download/screen"));
    }

    [Fact]
    public void The_way_into_a_run_shows_no_hint_too_short_to_read_and_uncovers_a_lit_room()
    {
        using var play = Play.Boot();
        float darkness = 0;
        // Keeps the latest progress of the fade, so that it can be read at the moment the page
        // uncovers the room.
        using var subscription = play.Service<UIService>().ObserveFadeToBlackProgress().Subscribe(progress => darkness = progress);
        play.Service<LevelEntryService>().EnterDungeon(Runs.RunPlayer.Choose(play, "haunted-house", level: 1));
        play.WaitFor(() => IsCovered(play));
        play.WaitFor(() =>
        {
            // Checked at each poll while the page covers the screen, so even a short flash of the
            // download panel fails.
            Assert.Equal(0, play.Ui.Get<CanvasGroup>("page/download").Alpha);
            return !IsCovered(play);
        });
        // The fade to black may be at most about a third when the room comes into view, or the
        // player would look into the dark.
        Assert.InRange(darkness, 0, 0.35f);
    }

    [Fact]
    public void A_place_whose_figures_are_still_built_keeps_what_is_made_there_meanwhile()
    {
        const string Stage = "scenes/tests/figure";
        using var play = Play.Scene("loading", figures: FigureProfile.Plain); // has none itself
        play.Service<AnalyticsService>().Initialise();
        Go(play, Stage);
        // The stage is among the scenes now, while its figures may still be under construction and
        // the loading scene has not yet been waited out.
        play.WaitFor(() => GameLoop.Current.Scenes.Find(Stage) != null);
        Assert.Equal(Stage, play.Place.Name); // whatever is made goes into the active scene, and would leave with the curtain's
        play.WaitFor(() => GameLoop.Current.Scenes.Find("scenes/loading") == null);
    }

    /// <summary>
    /// The analytics are initialised before the test goes on, since these tests bypass the full
    /// boot.
    /// </summary>
    private static Play Start() => Play.Scene("abilities", play => play.Service<AnalyticsService>().Initialise());

    private static SceneLoaderService Go(Play play, string scene, Action? leaving = null, Action? arriving = null)
    {
        var loader = play.Service<SceneLoaderService>();
        loader.ChangeGameEnvironmentScene(scene, persistState: true, leaving, arriving);
        return loader;
    }

    /// <summary>
    /// Tests two opposite corners, each one unit inside the screen, which is enough for an upright
    /// rectangle. Without a page the screen counts as uncovered.
    /// </summary>
    private static bool IsCovered(Play play) => play.Ui.TryFind("curtain/page") is { Transform: UiRect page }
        && page.Contains(Vector2.One) && page.Contains(GameScreen.Size - Vector2.One);
}
