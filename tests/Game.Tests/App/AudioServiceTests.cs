/*
 * Checks the audio service: music that crossfades between two sources, looping ambience, and
 * sources for effects that are used again. The constructor wires a service to three sources of its
 * own and puts them into a game on the Silence mixer. Each test then gives orders to the service,
 * moves the time on with For, and reads what the sources play. Heard gives the audible music with
 * its volumes, AssertPlays the exact position in a clip. The waiting times rest on the clip
 * lengths and on FadeSeconds.
 */
using Engine.Objects;
using Engine.Sound;
using Engine.Tests;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.Saves;

namespace Game.Tests.App;

public sealed class AudioServiceTests : IDisposable
{
    private const float FadeSeconds = 0.5f;

    private readonly Silence _sound = new();
    private readonly GameFixture _game;
    private readonly AudioService _audio;
    private readonly AudioSource _first, _second, _ambience;
    /// <summary>
    /// The lengths matter: the tests count on 3 s for a and b and on 2 s for the victory piece.
    /// </summary>
    private readonly AudioClip _victory = Silence.Clip("victory", 2), _a = Silence.Clip("a", 3), _b = Silence.Clip("b", 3);
    private readonly GameAudioDefinition _definition;

    public AudioServiceTests()
    {
        _game = _sound.Play();
        _definition = new GameAudioDefinition { VictoryMusic = _victory };
        var place = new SceneObject("audio");
        AudioSource Source(string group, bool loop) =>
            new SceneObject(group, place).Add<AudioSource>().With("group", group).With("loop", loop);
        (_first, _second, _ambience) = (Source("music", false), Source("music", false), Source("ambience", true));
        _audio = place.Add<AudioService>().With("audioSource1", _first).With("audioSource2", _second).With("ambientSFX", _ambience)
            .With("crossFadeCurve", new TweenParameters().WithDuration(FadeSeconds))
            .With("gameAudioDefinition", _definition);
        // Only now does the object enter the game, with all fields filled, so the service has its
        // sources when the first frame runs.
        place.MoveToScene(_game.Scene);
        _game.Frames(1);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>The clips that can be heard, with their volumes.</summary>
    private string Heard => string.Join(" ", new[] { _first, _second }
        .Where(source => source is { IsPlaying: true, Volume: > 0 })
            .Select(source => FormattableString.Invariant($"{source.Clip}:{source.Volume:0.##}")).Order());

    [Fact]
    public void One_piece_of_music_gives_way_to_another()
    {
        _audio.SetMusicList([_a]);
        For(1);
        Assert.Equal("a:1", Heard);

        _audio.SetMusicList([_b]);
        For(FadeSeconds / 2);
        Assert.Equal("a:0.5 b:0.5", Heard);
        For(FadeSeconds);
        Assert.Equal("b:1", Heard);
        // The old source must have stopped, not just have faded to silence, or it would not be
        // free for the next change.
        Assert.Single(new[] { _first, _second }, source => source.IsPlaying);
    }

    [Fact]
    public void A_change_in_the_middle_of_a_change_takes_over_from_what_is_heard()
    {
        _audio.SetMusicList([_a]);
        For(1);
        _audio.SetMusicList([_b]);
        // After 0.2 of 0.5 s, b has risen to 0.4. Half a fade later it has dropped to 0.2,
        // starting from what was heard and not from full volume, while a has risen from nothing to
        // 0.5.
        For(FadeSeconds * 0.4f);
        _audio.SetMusicList([_a]);
        For(FadeSeconds * 0.5f);
        Assert.Equal("a:0.5 b:0.2", Heard);
        For(FadeSeconds * 2);
        Assert.Equal("a:1", Heard);
        // The position counts from the second order for a, 0.5 + 2 fades ago, so a began anew and
        // did not go on from where it was.
        AssertPlays(_a, FadeSeconds * 2.5f);
    }

    [Fact]
    public void A_list_goes_round_without_a_gap()
    {
        _audio.SetMusicList([_a, _b]);
        // The first piece takes 3 s, so the second is 0.2 s in. Any gap between them would show as
        // a smaller number.
        For(3.2f);
        AssertPlays(_b, 0.2f);
        For(3);
        AssertPlays(_a, 0.2f);

        _audio.SetMusicList([_b]);
        // Three rounds of 3 s and 0.1 s more: a list of one piece repeats it without a gap too.
        For(9.1f);
        AssertPlays(_b, 0.1f);
    }

    [Fact]
    public void Without_a_list_the_music_plays_out_and_the_same_list_can_begin_again()
    {
        AudioClip[] boss = [_a, _b];
        _audio.SetMusicList(boss);
        For(1);
        // An empty list doesn't stop the piece that is playing. It has 2 s left, so it is heard
        // after 1.5 s and silent after 2.5 s.
        _audio.SetMusicList([]);
        For(1.5f);
        Assert.Equal("a:1", Heard);
        For(1);
        Assert.Equal("", Heard);

        // The very same array is passed again, so the service must not take it for the list it
        // already plays.
        _audio.SetMusicList(boss);
        For(1);
        Assert.Equal("a:1", Heard);
    }

    [Fact]
    public void A_cleared_run_is_celebrated_once_and_then_the_list_goes_on()
    {
        _audio.SetMusicList([_a]);
        For(1);
        _audio.DungeonFinished(cleared: false);
        For(1);
        Assert.Equal("a:1", Heard);

        _audio.DungeonFinished(cleared: true);
        For(1);
        Assert.Equal("victory:1", Heard);
        // Neither another single piece nor a new list may cut the victory music short.
        _audio.PlayOneShot(_b);
        _audio.SetMusicList([_b, _a]);
        For(0.5f);
        Assert.Equal("victory:1", Heard);
        // Now 2.5 s have passed since the victory music began. It ended after 2 s, and the fade of
        // 0.5 s that follows is almost done.
        For(1);
        Assert.StartsWith("a:0.", Heard); // the list fades in
        For(0.1f);
        Assert.Equal("a:1", Heard);
        For(3);
        Assert.Equal("b:1", Heard); // no piece is skipped
    }

    [Fact]
    public void Pieces_that_take_turns_go_on_another_day()
    {
        var save = new SaveData();
        PlayTurns();
        _audio.GetSaveData(save);

        var turns = PlayTurns(save);
        // At 1.9 s the 2 s piece still plays, at 2.1 s the next has begun. Had the 3 s piece come
        // again, the count would still be 2.
        For(_victory.Seconds - 0.1f); // the second piece is the shorter one
        Assert.Equal(2, turns.Begun);
        For(0.2f);
        Assert.Equal(3, turns.Begun);

        // The clip is new on each call, so only the save can tell it whose turn it is. The save
        // has to be loaded before the list is set, because setting the list begins a piece.
        AlternatingClip PlayTurns(SaveData? save = null)
        {
            var clip = new AlternatingClip { Clips = [_a, _victory] };
            _definition.NormalCombatMusic = [clip];
            _audio.LoadSaveData(save);
            _audio.SetMusicList(_definition.NormalCombatMusic);
            return clip;
        }
    }

    [Fact]
    public void Ambience_comes_back_after_a_place_without_one()
    {
        _audio.SetAmbience(_a);
        For(1);
        // Asking for the same ambience again must not restart it. After 4 s in all, the loop of 3
        // s stands at 1 s, whereas a restart would have put it elsewhere.
        _audio.SetAmbience(_a);
        For(3);
        Assert.Equal(1, _ambience.Time, 0.05f);
        _audio.SetAmbience(null);
        Assert.False(_ambience.IsPlaying);
        _audio.SetAmbience(_a);
        Assert.True(_ambience.IsPlaying);
    }

    [Fact]
    public void Muting_spares_effects_and_their_sources_serve_again_when_they_are_silent()
    {
        var ring = new AudioDefinition { AudioClips = [Silence.Clip("ring", 0.2f)] };
        var endless = new AudioDefinition { Loop = true, AudioClips = [Silence.Clip("hum", 0.2f)] };
        Assert.Null(_audio.PlaySFX(null));
        AudioSource first = _audio.PlaySFX(ring)!, hum = _audio.PlaySFX(endless)!;
        // Moves the source away, so that its return to zero can be seen when it is used again.
        first.Transform.Position = Vector3.One;
        _audio.MuteAudioSources(true);
        Assert.Equal((true, true, false), (_first.Mute, _ambience.Mute, first.Mute));

        For(1);
        Assert.False(first.Runs);
        Assert.True(hum.IsPlaying);
        // A definition without clips still gets a source, here the one the ring has left free. It
        // plays nothing and is put back at the origin.
        var silent = _audio.PlaySFX(new AudioDefinition())!;
        Assert.Same(first, silent);
        Assert.False(silent.IsPlaying);
        Assert.Equal(Vector3.Zero, silent.Transform.Position);

        hum.Stop();
        For(0.1f);
        Assert.False(hum.Runs);
        Assert.False(silent.Runs);
    }

    /// <summary>To the chunk in which the mixer works, however often clips ended before.</summary>
    private void AssertPlays(AudioClip clip, float time)
    {
        // During a crossfade both sources play and the first would be taken, so this is meant for
        // moments when only one does.
        var source = _first.IsPlaying ? _first : _second;
        Assert.Same(clip, source.Clip);
        Assert.Equal(time, source.Time, 0.0001f);
    }

    private void For(float seconds) => _sound.For(_game, seconds);
}
