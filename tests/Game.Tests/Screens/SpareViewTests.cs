/*
 * Puts spare views on bare objects in a story scene and checks what they show or start. One image
 * and one label serve both the marker and the portrait, so the steps run in order and each
 * assertion reads the latest writer. The play button is borrowed from the hud, and its click has
 * to end in a loaded scene.
 */
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Analytics;
using Talvik.Scenes;
using Talvik.Screens.Heroes;
using Talvik.Screens.Hub;

namespace Game.Tests.Screens;

/// <summary>Views that authors may place, and that no screen of the game uses so far.</summary>
public class SpareViewTests
{
    [Fact]
    public void A_marker_a_portrait_and_a_play_button_do_their_work_where_they_are_placed()
    {
        using var play = Play.Scene("tests/story");
        var (bruna, odell) = (play.Hero("Bruna").Config, play.Hero("Odell").Config);
        var (image, label) = (new Image(), new Label());
        Place("image").Add(image);
        Place("label").Add(label);

        var building = Place("building");
        // Both callers sit on one object. The one with 5 outranks the one with 1, but only once it
        // has an icon: with null the lesser icon is shown, and a later icon takes over without a
        // frame in between.
        var (minor, major) = (new Caller(), new Caller());
        building.Add(minor);
        building.Add(major);
        building.Add(new EntityCta().With("spriteRenderer", image));
        (minor.Call.Value, major.Call.Value) = (new(1, bruna.Icon), new(5, null));
        play.Frame();
        Assert.Same(bruna.Icon, image.Sprite);
        major.Call.Value = new(5, odell.Icon);
        Assert.Same(odell.Icon, image.Sprite);

        var portrait = new CharacterPortrait().With("image", image).With("level", label);
        Place("portrait").Add(portrait);
        // Levels are counted from zero and written from one, so 4 reads as 5.
        portrait.SetCharacter(bruna.Id, 4);
        Assert.Equal((bruna.Icon, "5"), (image.Sprite, label.Text));
        // An id that no hero has clears the picture rather than leaving the last hero's face.
        portrait.SetCharacter("nobody", 0);
        Assert.Null(image.Sprite);

        play.Service<AnalyticsService>().Initialise();
        var scenes = play.Service<SceneLoaderService>();
        var button = play.Ui.Get<Button>("hud/speed");
        Place("hub").Add(new StaticHubScreenViewModel().With("playButton", button).With("playScene", "scenes/hub"));
        play.Frame();
        button.Click();
        // The click only starts the loading, so the scene's name is read after the loader has
        // finished.
        play.WaitFor(() => !scenes.IsLoading);
        Assert.Equal("scenes/hub", scenes.EnvironmentScene!.Name);

        SceneObject Place(string name) => new(name, play.Place, new UiRect());
    }

    /// <summary>
    /// Stands in for whatever calls for attention; it starts with null, which means no call, and
    /// passes each new value straight to its observers.
    /// </summary>
    private sealed class Caller : Behaviour, IEntityCtaProvider
    {
        public CurrentValue<IEntityCtaProvider.Cta?> Call { get; } = new(null);

        public Observable<IEntityCtaProvider.Cta?> ObserveCta() => Call;
    }
}
