/*
 * Checks which sounds widgets and popups make, with the game's own content. The constructor starts
 * a game on _sound, copies the audio service from its template and adds a canvas. Show puts a
 * widget on it, the test uses it, and Heard names the clips that play and stops them, so that the
 * next call tells only what began since. xUnit makes a new instance for each test, while the
 * loaded content is shared.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Sound;
using Engine.Tests;
using Engine.Ui;
using Game.Tests.Core;
using Talvik.Audio;
using Talvik.Host;

namespace Game.Tests.Presentation;

public sealed class WidgetSoundTests : IDisposable
{
    /// <summary>
    /// Loaded at the first use and then kept for all tests, which work on copies of its templates.
    /// </summary>
    private static readonly Lazy<GameContent> Content = new(() => GameContent.Load(FindContent()));

    private readonly Silence _sound = new(Content.Value.Recipes.Groups);
    private readonly GameFixture _game;
    private readonly AudioService _audio;
    private readonly SceneObject _screen;

    public WidgetSoundTests()
    {
        AudioService? audio = null;
        // The factory captures the variable and not its value. It is still null here and is filled
        // by the next statement, so nothing may ask for the service earlier.
        _game = _sound.Play(bind => bind.Made(_ => audio!));
        _audio = audio = Content.Value.Assets.Get<Template>("audio/service").Root.Copy().Get<AudioService>()!;
        _screen = new SceneObject("screen", _game.Scene, new UiRect());
        _screen.Add<Canvas>();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Shared_widgets_are_heard_when_they_are_used()
    {
        Show("button").Get<Button>()!.Click();
        Assert.Equal(["click"], Heard());

        var toggle = Show("toggle").Get<Toggle>()!;
        toggle.On = true;
        Assert.Equal(["toggle-on"], Heard());
        toggle.On = false;
        Assert.Equal(["toggle-off"], Heard());
        // The toggle is off before this, so it really changes, yet without a sound.
        toggle.SetSilently(true);
        Assert.Empty(Heard());

        var slider = Show("slider").Get<Slider>()!;
        // A hundred small steps lead from 0.001 to 0.1 and only two ticks are heard, so not every
        // change may tick.
        for (int i = 1; i <= 100; i++) slider.Value = i * 0.001f;
        Assert.Equal(["slider-tick", "slider-tick"], Heard());
    }

    [Fact]
    public void A_shown_object_has_a_sound_that_ends_when_it_is_hidden()
    {
        var popup = new SceneObject("popup", _screen);
        // Inactive until its sound is set, so that the player does not wake up without one.
        popup.Active = false;
        popup.Add<SimpleSfxPlayer>().With("audioDefinition", Content.Value.Assets.Get<AudioDefinition>("audio/popup-in"));
        popup.Active = true;
        // Shown and hidden with no time between: nothing may be left playing afterwards.
        popup.Active = false;
        _sound.Pass(_game, 0.1f);
        Assert.Empty(Heard());

        popup.Active = true;
        _sound.Pass(_game, 0.05f);
        Assert.Equal(["popup-in"], Heard());

        // When its sound has ended, the source may serve another one, which hiding must not end.
        popup.Active = false;
        _sound.Pass(_game, 0.1f);
        popup.Active = true;
        _sound.Pass(_game, 3);
        var other = _audio.PlaySFX(Content.Value.Assets.Get<AudioDefinition>("audio/hold"))!;
        popup.Active = false;
        Assert.True(other.IsPlaying);
    }

    private SceneObject Show(string widget)
    {
        var shown = Content.Value.Assets.Get<Template>($"widgets/{widget}").Root.Copy(_screen);
        _game.Frames(1);
        return shown;
    }

    /// <summary>The sounds that play, which then end.</summary>
    private string[] Heard()
    {
        // ToArray is needed: a lazy query would run again after the sources are stopped, find none
        // playing and return nothing.
        var playing = _audio.Object.Children.Where(child => child.Name == "SfxAudioSource").Select(child => child.Get<AudioSource>()!).Where(source => source.IsPlaying).ToArray();
        foreach (var source in playing) source.Stop();
        return [.. playing.Select(source => source.Clip!.Sound)];
    }

    private static string FindContent()
    {
        // Climbs from the folder of the test binaries to the first one that holds content/sounds,
        // so the tests must run from somewhere below it.
        var place = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(place!.FullName, "content", "sounds"))) place = place.Parent;
        return Path.Combine(place.FullName, "content");
    }
}
