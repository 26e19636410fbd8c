/*
 * Checks the path from recipe files through SoundBook and Synthesiser to the clips a SoundLibrary
 * hands out, including its cache on disk. The constructor writes a tiny set of recipes into a
 * temporary folder, and tests overwrite single files before they open a book. Get returns a clip
 * that may not be ready: Expect asks for it now, RenderAhead starts on the others, and Ready
 * completes when samples are there. Load and HearBars wrap these steps for comparing raw samples.
 */
using System.Runtime.InteropServices;
using Engine.Content;
using Engine.Sound;
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis;
using Engine.Tests.Content;

namespace Engine.Tests.Sound;

public sealed class SoundLibraryTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("sounds").FullName;
    private string Recipes => Path.Combine(_folder, "recipes");
    private string Cache => Path.Combine(_folder, "cache");

    public SoundLibraryTests()
    {
        // Creates the recipe folder as well, which Write needs since it makes no folders itself.
        Directory.CreateDirectory(Path.Combine(Recipes, "music"));
        Write("groups.json", """{ "fight": {} }""");
        Write("instruments.json", """{ "drum": { "layers": [ { "sound": "skin" } ] } }""");
        Write("effects.json", """{ "knock": { "takes": 2, "layers": [ { "sound": "wood", "pitch": 300 } ] }, "thud": { "layers": [ { "play": "drum" } ] } }""");
        // Two sections of two chords make four bars, a length the test of takes and music relies
        // on.
        Write("music/march.json", """{ "parts": { "drum": { "play": "drum" } }, "sections": { "A": { "chords": "C | F", "drum": "#xx" } }, "form": "A A" }""");
    }

    /// <summary>
    /// Runs after the test method, when libraries declared with using have already been disposed
    /// and let go of their files.
    /// </summary>
    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Sounds_are_rendered_once_and_again_when_their_file_is_damaged_or_their_recipe_changes()
    {
        short[] first = await Load("thud");
        string file = Directory.GetFiles(Cache).Single();
        byte[] kept = File.ReadAllBytes(file);

        var longAgo = new DateTime(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        // An old timestamp shows whether the file is written again: it survives a load from the
        // cache.
        File.SetLastWriteTimeUtc(file, longAgo);
        Assert.Equal(first, await Load("thud"));
        Assert.Equal(longAgo, File.GetLastWriteTimeUtc(file));

        byte[] damaged = [.. kept];
        damaged[^100] ^= 1;
        // One flipped bit, one byte missing, a mere stub and an empty file: each has to be noticed
        // and rendered anew.
        foreach (byte[] broken in (byte[][])[damaged, kept[..^1], kept[..10], []])
        {
            File.WriteAllBytes(file, broken);
            Assert.Equal(first, await Load("thud"));
            // Rendering is repeatable, so the restored file equals the first byte for byte.
            Assert.Equal(kept, File.ReadAllBytes(file));
        }

        // The effect's own recipe stays the same; the change in the instrument it plays has to
        // count too.
        Write("instruments.json", """{ "drum": { "layers": [ { "sound": "tin" } ] } }""");
        Assert.NotEqual(first, await Load("thud"));
        // The new rendering takes the place of the old one instead of piling up beside it.
        Assert.Single(Directory.GetFiles(Cache));
    }

    [Fact]
    public async Task All_takes_of_a_sound_differ_and_music_rings_out_after_its_last_bar()
    {
        using var library = new SoundLibrary(new SoundBook(Recipes), Cache);
        library.RenderAhead();
        var takes = library.GetTakes("knock");
        var march = library.Get("march");
        Assert.Equal(["knock/1", "knock/2"], takes.Select(take => take.AssetName));
        march.Expect();
        // Four bars of four beats at 100 beats a minute last 9.6 s. Seconds is read before
        // waiting, when it serves as the upper limit for the finished length.
        float bars = 4 * 4 * 60 / 100f, longest = march.Seconds;

        await Task.WhenAll([.. takes.Select(static take => take.Ready), march.Ready]).WaitAsync(TimeSpan.FromSeconds(20));
        Assert.NotEqual(takes[0].Samples!.Values.ToArray(), takes[1].Samples!.Values.ToArray());
        Assert.InRange(march.Seconds, bars, longest);
        // A sound with several takes has no clip under its bare name; one has to ask for "knock/1"
        // or use GetTakes.
        Assert.Throws<KeyNotFoundException>(() => library.Get("knock"));
    }

    [Fact]
    public async Task Sounds_are_played_from_the_disk_and_go_on_when_the_player_empties_it()
    {
        Write("effects.json", """{ "wind": { "loop": 12, "layers": [ { "sound": "pink", "env": [0.1, 13, 0.1] } ] } }""");
        using var library = new SoundLibrary(new SoundBook(Recipes), Cache);
        var wind = library.Get("wind");
        wind.Expect();
        await wind.Ready.WaitAsync(TimeSpan.FromSeconds(20));
        // TryGetArray fails when the memory is not backed by a managed array, which shows that the
        // samples are not held on the heap.
        Assert.False(MemoryMarshal.TryGetArray(wind.Samples!.Values, out _), "all sounds together would take hundreds of megabytes");

        var ears = new Ears();
        ears.Play(wind);
        Assert.Contains(ears.Hear(0.5f).Left, static value => value != 0);
        Directory.Delete(Cache, recursive: true);
        // 0.5 + 11 seconds stay within the first round of the 12 second loop, so the last tenth of
        // a second is read for the first time after its file was deleted.
        Assert.Contains(ears.Hear(11).Left[^4800..], static value => value != 0);
    }

    [Fact]
    public async Task While_the_game_starts_only_what_is_heard_first_is_rendered()
    {
        using var library = new SoundLibrary(new SoundBook(Recipes), Cache);
        var (knock, thud) = (library.Get("knock/1"), library.Get("thud"));
        thud.Expect();
        await thud.Ready.WaitAsync(TimeSpan.FromSeconds(20));
        // Asking for a clip does not render it: that takes Expect, or RenderAhead as below.
        Assert.False(knock.IsReady);
        library.RenderAhead();
        await knock.Ready.WaitAsync(TimeSpan.FromSeconds(20));
    }

    [Fact]
    public void Music_is_rendered_in_the_order_in_which_a_new_player_hears_it()
    {
        // The places contradict the alphabet, so going by name would give a, b, c instead of b, c,
        // a.
        foreach (var (name, place) in new[] { ("a", 3), ("b", 1), ("c", 2) })
        {
            Write($"music/{name}.json", $$"""
                { "early": {{place}}, "parts": { "drum": { "play": "drum" } },
                    "sections": { "A": { "chords": "C | C | C | C | C | C", "drum": "#x" } }, "form": "A A A" }
                """);
        }
        using var library = new SoundLibrary(new SoundBook(Recipes), Cache);
        library.RenderAhead();
        string[] files = [.. new[] { "b", "c", "a" }.Select(name => Path.Combine(Cache, name + ".pcm"))];
        Assert.True(SpinWait.SpinUntil(() => files.All(File.Exists), TimeSpan.FromSeconds(60)));
        // OrderBy is stable, so files with equal timestamps keep the expected order and do not
        // fail the test.
        Assert.Equal(files, files.OrderBy(File.GetLastWriteTimeUtc));
    }

    [Fact]
    public void A_drum_is_struck_once_whatever_the_chord()
    {
        // C13 has more notes than C5. A drum struck once for each note would make the second bar
        // clearly louder, while one stroke keeps the ratio of the peaks near 1.
        float[] peaks = [.. HearBars("""{ "A": { "chords": "C5 | C13", "drum": "#x" } }, "form": "A" """).Take(2).Select(static bar => bar.Max(MathF.Abs))];
        Assert.Equal(1, peaks[1] / peaks[0], 0.3f);
    }

    [Fact]
    public void Players_slow_down_into_the_last_chord_alone()
    {
        var bars = HearBars("""{ "A": { "chords": "C | C", "drum": "#x" }, "end": { "chords": "C", "drum": "#x" } }, "form": "A A end" """);
        // Finds the first loud sample of each bar. A bar without one gives -1, a negative time
        // that fails the range check below.
        float[] late = [.. bars.Take(5).Select(static bar => (float)Array.FindIndex(bar, static value => MathF.Abs(value) > 0.05f) / Waveform.Rate)];
        Assert.All(late[..4], static seconds => Assert.InRange(seconds, 0, 0.1f));
        // The fifth bar is the "end" section: its stroke comes 0.2 to 0.6 s after the written
        // beginning.
        Assert.InRange(late[4], 0.2f, 0.6f);
    }

    [Fact]
    public void Without_a_folder_sounds_are_silent_but_take_their_time()
    {
        using var library = new SoundLibrary(new SoundBook(Recipes), cacheFolder: null);
        var clip = library.Get("thud");
        // With no cache folder nothing is rendered, so the clip is ready at once, silent but with
        // a length.
        Assert.True(clip.IsReady);
        Assert.InRange(clip.Seconds, 0.3f, 1);

        var ears = new Ears();
        var source = ears.Play(clip);
        Assert.Equal(0, ears.Level());
        Assert.True(source.IsPlaying);
        // The clip lasts at most a second, so this step takes it past its end.
        ears.Mixer.Advance(1);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void All_mistakes_are_reported_at_once_with_their_places()
    {
        Write("effects.json", """
            {
              "a": { "layers": [ { "sound": "wod" } ] },
              "b": { "group": "fihgt", "layers": [
                { "sound": "wood", "pitch": "H4" } ] },
              "c": { "layers": [ { "play": "drumm" } ] },
              "d": { "room": [1], "layers": [ { "filters": [ { "q": 2 } ] } ] },
              "e": { "loudnes": -12, "layers": [ { } ] }
            }
            """);
        // Two mistakes in one piece, a chord and a missing section, must both be listed.
        Write("music/march.json", """{ "parts": { "drum": { "play": "drum" } }, "sections": { "A": { "chords": "C | Q", "drum": "#xx" } }, "form": "A B" }""");

        var problems = Assert.Throws<ContentException>(() => new SoundBook(Recipes)).Problems;
        Assert.Equal(
            [
                "recipes/effects.json:2: a: No generator is called 'wod'.",
                "recipes/effects.json:4: b: 'H4' does not begin with a note.",
                "recipes/effects.json:5: c: There is no instrument 'drumm'.",
                "recipes/effects.json:6: d: Expected [Seconds, Share], found 1 of them.",
                "recipes/effects.json:7: e: The JSON property 'loudnes' could not be mapped to any .NET member contained in type 'Engine.Sound.Recipes.SoundRecipe'.",
                "recipes/music/march.json:1: march: Section A: 'Q' does not begin with a note.",
                "recipes/music/march.json:1: march: Section B: There is no section 'B'.",
            ],
            problems.Select(problem => problem.ToString()));
    }

    [Fact]
    public void Other_content_names_sounds()
    {
        using var library = new SoundLibrary(new SoundBook(Recipes), cacheFolder: null);
        // The sound files in this folder are empty: the clips come from the library, and the star
        // stands for both takes in order.
        using var folder = new ContentFolder().With("sounds/effects.json", "").With("sounds/music/march.json", "").With("set", """
            { "SoundSet": { "clips": [ "sounds/knock/*", "sounds/march" ] } }
            """);
        Assert.Equal([library.Get("knock/1"), library.Get("knock/2"), library.Get("march")],
            folder.Load(library).Get<SoundSet>("set").Clips);
    }

    private void Write(string file, string text) => File.WriteAllText(Path.Combine(Recipes, file), text);

    /// <summary>What a drum plays alone, bar by bar, as they are written.</summary>
    /// <param name="sections">with the form behind them</param>
    private float[][] HearBars(string sections)
    {
        // Marks the instrument as a drum, which the recipe from the constructor does not.
        Write("instruments.json", """{ "drum": { "drum": true, "layers": [ { "sound": "skin" } ] } }""");
        // The caller's text brings the sections and the form; the last brace here closes the whole
        // piece.
        Write("music/march.json", $$"""{ "parts": { "drum": { "play": "drum" } }, "sections": {{sections}} }""");
        float[] heard = [];
        // Takes a copy of the left channel while rendering. The piece has a single part, so
        // nothing overwrites it.
        var synthesiser = new Synthesiser(new SoundBook(Recipes)) { PartReady = (_, part) => heard = [.. part.Left] };
        synthesiser.Render(synthesiser.Takes.Single(static take => take.Sound == "march")).Dispose();
        // A bar of four beats at 100 a minute lasts 2.4 s, or 12 / 5. What rings out after the
        // last bar adds further chunks, so callers take just the bars they need.
        return [.. heard.Chunk(Waveform.Rate * 12 / 5)];
    }

    private async Task<short[]> Load(string name)
    {
        // A fresh library for each call keeps nothing in memory from the last one, so a repeated
        // load depends on the cache folder.
        using var library = new SoundLibrary(new SoundBook(Recipes), Cache);
        var clip = library.Get(name);
        clip.Expect();
        await clip.Ready.WaitAsync(TimeSpan.FromSeconds(20));
        // Copies the samples out before the library is disposed.
        return clip.Samples!.Values.ToArray();
    }

    public sealed class SoundSet : Asset
    {
        public AudioClip[] Clips = [];
    }
}
