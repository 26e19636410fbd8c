/*
 * Checks how sound recipes become audio definitions and what a definition does when it is played.
 * The first test writes a small sounds folder, loads it through the content library and compares
 * the definitions with the recipes. The others build definitions in code and play them in a game
 * on the Silence mixer, which also moves the time on. Where chance is involved, they either script
 * the random numbers or compare many plays.
 */
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using Engine.Sound.Recipes;
using Talvik.Audio;

namespace Game.Tests.App;

public class AudioDefinitionTests
{
    private readonly Silence _silence = new();

    [Fact]
    public void Every_sound_has_a_definition_that_plays_its_takes_as_the_recipe_says()
    {
        string folder = Directory.CreateTempSubdirectory("content").FullName;
        try
        {
            Directory.CreateDirectory(Path.Combine(folder, "sounds", "music"));
            void Write(string file, string text) => File.WriteAllText(Path.Combine(folder, "sounds", file), text);
            // The three groups have different priorities, so a definition's priority shows whether
            // it came from the group or from the recipe.
            Write("groups.json", """{ "fight": { "priority": 128 }, "interface": { "priority": 40 }, "music": { "priority": 10 } }""");
            Write("instruments.json", """{ "drum": { "layers": [ { "sound": "skin" } ] } }""");
            // "knock" names a priority but no group, "hum" a group but no priority, so each tests
            // one fallback.
            Write("effects.json", """
                {
                  "knock": { "takes": 3, "volume": [0.7, 1], "pitch": [0.9, 1.1], "priority": 30, "layers": [ { "sound": "wood" } ] },
                  "hum": { "group": "interface", "loop": 4, "layers": [ { "sound": "sine" } ] }
                }
                """);
            Write("music/march.json", """{ "parts": { "drum": { "play": "drum" } }, "sections": { "A": { "chords": "C", "drum": "#xx" } }, "form": "A" }""");

            var recipes = new SoundBook(Path.Combine(folder, "sounds"));
            using var sounds = new SoundLibrary(recipes, cacheFolder: null);
            var content = ContentLibrary.Load(folder, formats: [new FolderFormat("sounds", file => SoundDefinitions.Read(file, sounds))]);

            var knock = content.Get<AudioDefinition>("audio/knock");
            Assert.Equal(["knock/1", "knock/2", "knock/3"], knock.AudioClips.Select(clip => clip.AssetName.Replace("sounds/", "")));
            // The definition has to share the clip with the library and not hold one of its own.
            Assert.Same(content.Get<AudioClip>("sounds/knock/2"), knock.AudioClips[1]);
            // Without a group the sound goes to "fight" and is heard in space. Its own priority of
            // 30 wins over the group's 128.
            Assert.Equal(("fight", 30, 1, false), (knock.Output, knock.Priority, knock.SpacialBlend, knock.Loop));
            Assert.Equal((new Vector2(0.7f, 1), new Vector2(0.9f, 1.1f)), (knock.Volume, knock.Pitch));

            var hum = content.Get<AudioDefinition>("audio/hum");
            // The priority of 40 comes from the "interface" group, and the loop length in the
            // recipe turns looping on.
            Assert.Equal(("interface", 40, 0, true), (hum.Output, hum.Priority, hum.SpacialBlend, hum.Loop));
            var march = content.Get<AudioDefinition>("audio/march");
            Assert.Equal(("music", 10, 0, false), (march.Output, march.Priority, march.SpacialBlend, march.Loop));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Fact]
    public void Each_time_a_clip_a_volume_and_a_pitch_are_drawn()
    {
        using var game = _silence.Play();
        var source = new SceneObject("source", game.Scene).Add<AudioSource>();
        AudioClip low = Silence.Clip("low", 1), high = Silence.Clip("high", 1);
        var definition = new AudioDefinition { Volume = new Vector2(0.5f, 1), Pitch = new Vector2(0.8f, 1.2f), AudioClips = [low, high] };

        // Each play uses up three numbers. Zeros give the first clip and the lower bounds, numbers
        // just below one the last clip and the upper bounds.
        using (new ScriptedRandom(0, 0, 0, 0.999999999, 0.999999999, 0.999999999))
        {
            definition.SetupSourceAndPlay(source);
            Assert.Equal((low, 0.5f, 0.8f), (source.Clip, source.Volume, source.Pitch));
            definition.UpdateSourceAndPlay(source);
            Assert.Equal((high, 1f, 1.2f), (source.Clip, source.Volume, source.Pitch));
        }

        // A definition without clips leaves the source as it was: the volume stays at 1 although
        // this one asks for 0.
        new AudioDefinition { Volume = Vector2.Zero }.UpdateSourceAndPlay(source);
        Assert.Equal((high, 1f), (source.Clip, source.Volume));
    }

    [Fact]
    public void A_heavier_blow_is_louder_and_no_take_is_heard_twice_in_a_row()
    {
        using var game = _silence.Play();
        // The index of a take stands for its softness, so a heavier blow must give lower indices.
        AudioClip[] takes = [.. Enumerable.Range(0, 8).Select(static i => Silence.Clip($"take {i}", 1))]; // as rendered: the loudest first
        var definition = new AudioDefinition { AudioClips = [.. takes] };
        int[] Hear(float force) =>
            [.. Enumerable.Range(0, 40).Select(_ => Array.IndexOf(takes, definition.CreateSourceAndPlay(force: force).Clip))];
        int[][] heard = [Hear(0), Hear(0.5f), Hear(1)];
        // The lightest blow never gets down to the average index of the middle one, and the
        // heaviest stays below that average. The ranges may touch their neighbours, but the order
        // is clear.
        Assert.True(heard[0].Min() > heard[1].Average() && heard[1].Average() > heard[2].Max());
        // Pairs every take with the one after it. Repeats are looked for within each run of 40,
        // not between two runs.
        Assert.All(heard, static all => Assert.DoesNotContain(all.Zip(all.Skip(1)), static pair => pair.First == pair.Second));
    }

    /// <summary>A fight at double speed must not cut its sounds in half.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_sound_of_its_own_sits_at_its_parent_and_is_gone_after_its_length(float speed)
    {
        using var game = _silence.Play();
        GameTime.Scale = speed;
        var car = new SceneObject("car", game.Scene);
        car.Transform.Position = new Vector3(1, 2, 3);
        var horn = new AudioDefinition { AudioClips = [Silence.Clip("horn", 0.5f)] }.CreateSourceAndPlay(car.Transform);
        Assert.Equal(car.Transform.Position, horn.Transform.Position);
        Assert.True(horn.IsPlaying);

        // The clip lasts 0.5 s: after 0.45 s its source must still be there, after 0.55 s it must
        // be gone, at either speed.
        _silence.For(game, 0.45f);
        Assert.False(horn.IsDestroyed);
        _silence.For(game, 0.1f);
        Assert.True(horn.IsDestroyed);

        // Even without a clip the caller gets a source and needs no null check. It lasts only
        // until the next frame.
        var nothing = new AudioDefinition().CreateSourceAndPlay();
        game.Frames(1);
        Assert.True(nothing.IsDestroyed);
    }
}
