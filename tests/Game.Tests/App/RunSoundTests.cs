/*
 * Plays real runs through RunPlayer and listens to what the scenes' audio sources are playing. The
 * first test follows the way into a dungeon and its first room, comparing effects and the mixer's
 * music level with the moment. The second loses a fight twice, once with a revive and once
 * without, and checks which music follows.
 */
using Engine.Sound;
using Engine.Sound.Mixing;
using Engine.Ui;
using Game.Tests.Economy;
using R3;
using Runs;
using Talvik.Audio;
using Talvik.Roster;
using Talvik.Settings;
using Talvik.Worlds;

namespace Game.Tests.App;

public class RunSoundTests
{
    [Fact]
    public void On_the_way_into_a_run_and_through_its_first_room_each_moment_is_heard_as_it_should_be()
    {
        using var play = Play.Boot();
        var mixer = play.Host.Mixer;
        new RunPlayer(play).FormSquad(play.Assets.All<CharacterConfig>().Take(5), level: 20);
        play.Service<SettingsService>().SetAutoPlayActive(true);
        var heard = new HashSet<string>();

        play.Service<LevelEntryService>().EnterDungeon(RunPlayer.Choose(play, "haunted-house", level: 0));
        play.WaitFor(() => Hears("page"));
        Assert.Equal("curtain", GameUi.Current.TopHit(new Vector2(5, 360))?.Object.Name); // nothing behind it may be opened any more
        play.WaitFor(() => Music(play).Contains(play.Asset<GameAudioDefinition>("audio/game").NormalCombatMusic[0]));
        Assert.DoesNotContain("popup-in", heard);
        // The combat music already plays, but its level drops to -3 only with the first swing, and
        // is back at 0 when the loot arrives.
        Assert.Equal(0, mixer.MusicLevel);

        play.Until(() => Hears("swing-light"), seconds: 30);
        Assert.Equal(-3, mixer.MusicLevel);
        play.Until(() => Hears("loot-arrives"), seconds: 120);
        Assert.Equal(0, mixer.MusicLevel);
        // Superset takes the required sounds first, so other sounds may have been heard as well.
        Assert.Superset(new HashSet<string> { "place-haunted-house", "foe-wakes", "foe-poof", "room-won", "chest-open", "loot-flies" },
            heard);

        // Notes what is audible at this moment, then tells whether the sound was heard at any time
        // so far. It has to be polled while the game runs: a sound that starts and ends between
        // two calls goes unnoticed.
        bool Hears(string sound)
        {
            foreach (var source in play.Loop.Scenes.FindAll<AudioSource>().Where(static source => source.IsPlaying))
            {
                float distance = Vector3.Distance(source.Transform.Position, mixer.Listener.Position);
                // A source without a place in the world is heard at any distance, a placed one
                // only when nearer than Listener.Far.
                if (!source.IsPlaced || distance < Listener.Far) heard.Add(source.Clip!.Sound);
            }
            return heard.Contains(sound);
        }
    }

    [Fact]
    public void Fight_music_goes_on_after_a_revive_and_gives_way_to_calm_music_when_the_run_is_over()
    {
        using var play = Play.Boot();
        bool revives = true;
        // The lambda reads the variable anew at each call, so setting it to false later makes the
        // next defeat final.
        var player = new RunPlayer(play) { Revives = () => revives };
        play.Hold(("gem", 1000));
        player.FormSquad(play.Assets.All<CharacterConfig>().Take(1), level: 1);
        player.Enter(RunPlayer.Choose(play, "haunted-house", level: 0));
        player.Until(IsFighting);

        play.Lose();
        // The fight has to be seen to end first, or the next wait would be over at once with the
        // old fight.
        player.Until(() => !IsFighting());
        player.Until(IsFighting);
        Assert.Equal([play.Asset<GameAudioDefinition>("audio/game").NormalCombatMusic[0]], Music(play));

        revives = false;
        play.Lose();
        player.Until(() => Music(play).Contains(play.Asset<AudioClip>("sounds/hub")));
        // The calm music must begin while the player is still in the dungeon, not only on reaching
        // the hub.
        Assert.False(player.IsHome);

        bool IsFighting() => play.Host.Mixer.MusicLevel < 0;
    }

    /// <summary>
    /// The "defeat" clip plays in the music group too, but is left out so that it does not count as
    /// the background music.
    /// </summary>
    private static IEnumerable<AudioClip> Music(Play play) => play.Loop.Scenes.FindAll<AudioSource>()
        .Where(static source => source is { Group: "music", IsPlaying: true } && source.Clip!.Sound != "defeat")
        .Select(static source => source.Clip!);
}
