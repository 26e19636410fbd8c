/*
 * Checks which sounds the widgets and the SimpleSfxPlayer component start and end, by looking at
 * the audio sources under the AudioService object. Playing finds the sources that are sounding,
 * and Heard names them and then stops them. An assertion on Heard therefore covers what began
 * since the last one, and calling it is part of the test's flow, not a mere look.
 */
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using Engine.Ui;
using Talvik.Audio;
using Talvik.Common.Services;

namespace Game.Tests.App;

public class WidgetSoundTests
{
    [Fact]
    public void Controls_are_heard_when_they_are_used()
    {
        using var play = Play.Scene("hub");
        play.For(1);
        Assert.Empty(Heard());

        play.Ui.Click("screen/settings");
        play.Frame();
        Assert.Equal(["click", "popup-in"], Heard());

        // A long drag may tick more than once, so the names are reduced to distinct ones before
        // they are compared.
        play.Ui.Drag("music/slider/line/way/knob", new Vector2(-200, 0));
        Assert.Equal(["slider-tick"], Heard().Distinct());
        play.Ui.Click("panel/close");
        Assert.Equal(["back", "popup-out"], Heard());

        var toggle = Get<Template>("widgets/toggle").Root.Copy(play.Find("screens/screen")).Get<Toggle>()!;
        toggle.On = true;
        Assert.Equal(["toggle-on"], Heard());
        toggle.On = false;
        Assert.Equal(["toggle-off"], Heard());
        toggle.SetSilently(true);
        Assert.Empty(Heard());
    }

    [Fact]
    public void What_is_shown_has_a_sound_that_ends_when_it_is_hidden()
    {
        using var play = Play.Scene("hub");
        // Created inactive so that the definition is set before the component is first shown.
        var popup = new SceneObject("popup", play.Find("screens/screen")) { Active = false };
        popup.Add<SimpleSfxPlayer>().With("audioDefinition", Get<AudioDefinition>("audio/popup-in"));
        popup.Active = true;
        popup.Active = false;
        // Shown and hidden again within one frame, the popup must stay silent even once time has
        // passed.
        play.For(0.1f);
        Assert.Empty(Heard());

        popup.Active = true;
        play.For(0.05f);
        Assert.Equal(["popup-in"], Playing().Select(source => source.Clip!.Sound));
        popup.Active = false;
        Assert.Empty(Heard());

        // When its sound has ended, the source may serve another one, which hiding must not end.
        play.For(0.1f);
        popup.Active = true;
        // Three seconds let the popup's sound run out, so its source is free for the next sound
        // while the popup is still shown.
        play.For(3);
        var other = Audio.PlaySFX(Get<AudioDefinition>("audio/hold"))!;
        popup.Active = false;
        Assert.True(other.IsPlaying);
    }

    [Fact]
    public void An_ambience_goes_on_in_the_next_room()
    {
        using var play = Play.Scene("hub");
        var room = new SceneObject("room", play.Find("screens/screen")) { Active = false };
        room.Add<SimpleSfxPlayer>().With("audioDefinition", Get<AudioDefinition>("audio/place-crypt"));
        room.Active = true;
        play.For(2);
        float reached = Playing().Single().Time;
        room.Active = false;
        play.For(1);
        room.Active = true;
        play.For(1);
        // The second spent hidden counts as well: reached at 2, the ambience should be near 4
        // after one second hidden and one shown.
        Assert.Equal(reached + 2, Playing().Single().Time, 0.1f);
    }

    private static AudioService Audio => InjectionUtils.ProjectContainer.Resolve<AudioService>();

    private static T Get<T>(string name) where T : Asset => GameLoop.Current.Scenes.Content!.Get<T>(name);

    private static IEnumerable<AudioSource> Playing() =>
        Audio.Object.Children.Where(child => child.Name == "SfxAudioSource").Select(child => child.Get<AudioSource>()!)
            .Where(source => source.IsPlaying);

    /// <summary>The names of the sounds that play, which then end.</summary>
    private static string[] Heard()
    {
        // The array is needed because Playing is evaluated lazily: after the stops, its filter
        // would find nothing left to name.
        var playing = Playing().ToArray();
        foreach (var source in playing) source.Stop();
        return [.. playing.Select(source => source.Clip!.Sound).Order()];
    }
}
