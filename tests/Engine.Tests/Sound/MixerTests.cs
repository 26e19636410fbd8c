/*
 * Checks the mixer by listening: clips are played through Ears, and the samples that come out are
 * compared with sums worked out by hand. Steady clips turn each question of who is heard, and how
 * loudly, into one addition, while tones reveal seams and shifts in time. Time passes only when a
 * test asks for output or calls Advance, except in the last test, where a second thread plays the
 * sound card. Each test gets its own mixer, since xUnit creates the class anew for each case.
 */
using Engine.Sound;
using Engine.Sound.Mixing;

namespace Engine.Tests.Sound;

public class MixerTests
{
    /// <summary>
    /// Small against the quietest steady clip that is summed, 0.01, so one voice too many or too
    /// few is noticed.
    /// </summary>
    private const float Close = 0.002f;

    private readonly Ears _ears = new();

    [Theory]
    [InlineData(1f)]
    [InlineData(0.9f)]
    public void The_next_clip_follows_to_the_sample(float pitch)
    {
        // The cut at 7013 falls inside a period of 100 samples, so a gap or a repeated sample
        // would shift the tone. At pitch 0.9 the seam lies at 7013 / 0.9 = 7792.2, between two
        // output samples, and has to be interpolated across both clips.
        AudioClip first = Ears.Tone(0, 7013), second = Ears.Tone(7013, 20000);
        var source = _ears.Play(first, setUp: source => source.Pitch = pitch);
        source.Next = second;

        float[] heard = _ears.Hear(0.3f).Left;
        for (int i = 1; i < heard.Length; i++) Assert.Equal(Ears.ToneAt(i * (double)pitch), heard[i], Close);
        // The handover moves the follower into Clip and empties Next.
        Assert.Equal(second, source.Clip);
        Assert.Null(source.Next);
    }

    [Fact]
    public void Alternating_clips_take_turns_whenever_one_begins()
    {
        var clips = new AlternatingClip { Clips = [.. new[] { 0.1f, 0.2f, 0.3f }.Select(static level => Ears.Steady(level, seconds: 1))] };
        var source = _ears.Play(clips);
        source.Next = clips;
        Assert.Equal(0.1f, _ears.Level(), Close);
        // The first clip lasts one second, so by now the queued entry has begun and drawn the
        // second level.
        Assert.Equal(0.2f, _ears.Level(after: 1), Close);

        source.Next = clips; // one that is never reached keeps its turn
        source.Play(clips);
        // Had the queued entry used up a turn, 0.3 would be gone and 0.1 would sound here.
        Assert.Equal(0.3f, _ears.Level(), Close);
        source.Play(clips);
        // After the last clip the turns start over with the first.
        Assert.Equal(0.1f, _ears.Level(), Close);
    }

    [Fact]
    public void A_loop_fades_in_and_goes_round_without_a_seam()
    {
        // 700 samples are seven whole periods, so the end joins the beginning smoothly if the
        // mixer neither drops nor repeats a sample.
        _ears.Play(Ears.Tone(0, 700), setUp: source => source.Loop = true);
        float[] heard = _ears.Hear(0.3f).Left;
        // The fade-in is linear over 480 samples, which is 10 ms: sample 240 has half its level.
        for (int i = 0; i < heard.Length; i++) Assert.Equal(Ears.ToneAt(i) * Math.Min(1, i / 480f), heard[i], Close);
    }

    [Theory]
    [InlineData("stopped")]
    [InlineData("replaced")]
    [InlineData("muted")]
    public void What_is_cut_off_fades_within_ten_milliseconds(string how)
    {
        var source = _ears.Play(Ears.Steady(0.5f));
        _ears.Hear(0.1f);
        if (how == "stopped") source.Stop();
        if (how == "replaced") source.Play(Ears.Steady(0));
        if (how == "muted") source.Mute = true;

        float[] heard = _ears.Hear(0.05f).Left;
        // A hard cut would be a step of 0.5, whereas a fade over 480 samples moves by about 0.001
        // at a time.
        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.True(Math.Abs(pair.First - pair.Second) < 0.01f));
        // Silence is demanded from 3 * 48000 / 100 = 1440 samples on, which is 30 ms.
        Assert.All(heard[(3 * Mixer.Rate / 100)..], value => Assert.Equal(0, value, Close));
        // A muted source runs on unheard, and a replaced one is playing its new, silent clip.
        Assert.Equal(how != "stopped", source.IsPlaying);
    }

    [Fact]
    public void Sounds_end_on_time_when_no_sound_card_takes_them()
    {
        var once = _ears.Play(Ears.Steady(0.1f, seconds: 2));
        var fast = _ears.Play(Ears.Steady(0.1f, seconds: 2), setUp: source => source.Pitch = 2);
        var endless = _ears.Play(Ears.Steady(0.1f, seconds: 2), setUp: source => source.Loop = true);
        var late = _ears.Mixer.CreateSource("fight");
        late.Play(Ears.Steady(0.1f, seconds: 2), from: 1.5f);

        var ends = new Dictionary<MixerSource, float>();
        for (int frame = 1; frame <= 180; frame++)
        {
            // Advance alone moves time here, as Fill is not called: 180 frames make three seconds.
            _ears.Mixer.Advance(1 / 60.0);
            foreach (var source in (MixerSource[])[once, fast, endless, late])
                if (!source.IsPlaying) ends.TryAdd(source, frame / 60f);
        }
        // Two seconds of clip last 2 at normal pitch, 1 at double pitch and 0.5 when started at
        // 1.5.
        Assert.Equal(2, ends[once], 0.03f);
        Assert.Equal(1, ends[fast], 0.03f);
        Assert.Equal(0.5f, ends[late], 0.03f);
        Assert.False(ends.ContainsKey(endless));
        // Three seconds into a loop of two, the position is 3 - 2 = 1.
        Assert.Equal(1, endless.Time, 0.03f);
    }

    [Fact]
    public void Music_waits_for_a_clip_in_the_making_and_other_sounds_are_too_late()
    {
        // The clip has no samples yet, just an upper limit of one second for its length.
        var clip = new AudioClip("late", "late", longest: 1);
        var music = _ears.Play(clip, "music");
        var blow = _ears.Play(clip);
        Assert.Equal(0, _ears.Level(after: 0.9f));
        Assert.True(music.IsPlaying && blow.IsPlaying);

        _ears.Hear(0.2f);
        // 1.1 seconds have passed, more than the clip can last, so the source that does not wait
        // is over.
        Assert.False(blow.IsPlaying);
        clip.Complete(Ears.Steady(0.3f, seconds: 1).Samples!);
        // The patient music starts from the beginning once the samples arrive: it still sounds
        // after 0.9 s and ends within the next 0.2 s.
        Assert.Equal(0.3f, _ears.Level(after: 0.9f), Close);
        _ears.Hear(0.2f);
        Assert.False(music.IsPlaying);
    }

    [Fact]
    public void The_most_important_and_newest_are_heard_and_the_others_run_on_silently()
    {
        // Each level doubles the one before, so a sum tells exactly which clips are in it. The
        // group lets three sound at once.
        _ears.Play(Ears.Steady(0.01f, name: "a"));
        // Lets "a" begin earlier, which makes it the oldest of equal priority.
        _ears.Level();
        // A higher number means less important, so "b" stays silent throughout.
        _ears.Play(Ears.Steady(0.02f, name: "b"), setUp: source => source.Priority = 200);
        var shorter = _ears.Play(Ears.Steady(0.04f, seconds: 0.5f, name: "c"));
        _ears.Play(Ears.Steady(0.08f, name: "d"));
        Assert.Equal(0.01f + 0.04f + 0.08f, _ears.Level(), Close);

        _ears.Play(Ears.Steady(0.16f, name: "e"));
        // The newcomer displaces "a", the oldest, which keeps running.
        Assert.Equal(0.04f + 0.08f + 0.16f, _ears.Level(), Close);

        _ears.Hear(0.5f);
        Assert.False(shorter.IsPlaying);
        // The end of "c" frees a place, and "a" is heard again.
        Assert.Equal(0.01f + 0.08f + 0.16f, _ears.Level(), Close);
    }

    [Fact]
    public void Equal_sounds_at_once_are_heard_three_times_each_softer_than_the_last()
    {
        // Five separate clips with the same name and content count as equal. The first is heard in
        // full, the second at a quarter, the third at a ninth, and the others not at all: 0.1361
        // together.
        for (int i = 0; i < 5; i++) _ears.Play(Ears.Steady(0.1f), "music");
        Assert.Equal(0.1f + 0.1f / 4 + 0.1f / 9, _ears.Level(after: 0.1f), Close);
        _ears.Play(Ears.Steady(0.1f), "music");
        // One that starts later is not weakened by those before it, so a full 0.1 is added.
        Assert.Equal(0.2f + 0.1f / 4 + 0.1f / 9, _ears.Level(), Close);
    }

    [Fact]
    public void Things_in_the_world_are_heard_from_where_they_are()
    {
        _ears.Mixer.Listener.Place(new Vector3(10, 0, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2)); // looks along +x
        var source = _ears.Play(Ears.Steady(0.4f), setUp: source => source.IsPlaced = true);
        (float Left, float Right) At(float x, float z)
        {
            source.Position = new Vector3(x, 0, z);
            // Listens long enough for the change of place to settle, then takes the last sample of
            // each ear.
            var (left, right) = _ears.Hear(0.05f);
            return (left[^1], right[^1]);
        }

        Assert.Equal(0.4f, At(10, 0).Left, Close);
        var ahead = At(20, 0);
        Assert.InRange(ahead.Left, 0.1f, 0.2f);
        Assert.Equal(ahead.Left, ahead.Right, Close);
        // Looking along +x, the listener has +z on the left. The far ear must still hear
        // something.
        var left = At(10, 4);
        Assert.True(left.Left > 1.5f * left.Right && left.Right > 0.05f);
        // 26 units away the source is beyond hearing.
        Assert.Equal((0, 0), At(36, 0));
    }

    [Fact]
    public void Volumes_are_set_in_decibels_by_their_names()
    {
        _ears.Play(Ears.Steady(0.2f), "music");
        _ears.Play(Ears.Steady(0.4f, name: "other"));
        // An unknown name gives null, and a known one starts at 0 dB.
        Assert.Null(_ears.Mixer.GetVolume("VoiceVolume"));
        Assert.Equal(0, _ears.Mixer.GetVolume("MusicVolume"));

        _ears.Mixer.SetVolume("MusicVolume", -80);
        Assert.Equal(0.4f, _ears.Level(), Close);
        _ears.Mixer.SetVolume("EffectsVolume", -20);
        _ears.Mixer.SetVolume("MusicVolume", 0);
        // -20 dB is a tenth: 0.2 + 0.4 / 10 = 0.24. "AudioVolume" below then scales both groups,
        // giving 0.024.
        Assert.Equal(0.24f, _ears.Level(), Close);
        _ears.Mixer.SetVolume("AudioVolume", -20);
        Assert.Equal(0.024f, _ears.Level(), Close);
    }

    [Fact]
    public void Music_steps_back_for_what_matters_more_and_returns()
    {
        _ears.Play(Ears.Steady(0.2f), "music");
        // The speech itself is silent, so what changes is the music alone: -20 dB takes 0.2 to
        // 0.02.
        _ears.Play(Ears.Steady(0, seconds: 1, name: "speech", ducks: -20));
        Assert.Equal(0.02f, _ears.Level(after: 0.3f), 0.003f);
        Assert.Equal(0.2f, _ears.Level(after: 2), 0.003f);
    }

    [Fact]
    public void A_muffled_piece_loses_its_heights()
    {
        var bright = new AudioClip("bright",
            new Samples(Enumerable.Range(0, 48000).Select(i => Samples.Pack(0.4f * MathF.Sin(i % 8 * MathF.Tau / 8))).ToArray(), 1));
        _ears.Play(bright, "music", source => source.Loop = true);
        Assert.InRange(_ears.Hear(0.3f).Left.Max(), 0.39f, 0.41f);
        _ears.Mixer.MuffleMusic = true;
        // Gives the filter time to close before the peak is measured.
        _ears.Hear(0.5f);
        Assert.InRange(_ears.Hear(0.3f).Left.Max(), 0, 0.01f);
    }

    [Fact]
    public void The_sum_never_leaves_the_range()
    {
        // Different names keep these from being softened as equal sounds, so three tones of 0.5
        // would peak at 1.5 without a limit.
        for (int i = 0; i < 3; i++) _ears.Play(new AudioClip($"{i}", Ears.Tone(0, 48000).Samples!), "music", source => source.Loop = true);
        Assert.InRange(_ears.Hear(0.5f).Left.Max(), 0.8f, 0.9f);
    }

    [Fact]
    public void Many_effects_at_once_make_each_other_softer_but_not_the_music()
    {
        _ears.Play(Ears.Steady(0.1f), "music");
        for (int i = 0; i < 3; i++) _ears.Play(Ears.Steady(0.4f, name: $"{i}"));
        // The effects would add up to 1.2 but are pressed to between 0.7 and 0.8. Subtracting 0.1
        // shows that the music passes at full level.
        Assert.InRange(_ears.Level() - 0.1f, 0.7f, 0.8f);
        _ears.Mixer.SetVolume("MusicVolume", -80);
        Assert.InRange(_ears.Level(), 0.7f, 0.8f);
    }

    [Fact]
    public void The_game_changes_sources_while_a_sound_card_listens_without_allocating()
    {
        // Lengths run from no samples at all to 45 ms, so clips end, and empty ones begin,
        // constantly during the run.
        var clips = Enumerable.Range(0, 10).Select(i => Ears.Steady(0.01f, seconds: 0.005f * i, name: $"{i}")).ToArray();
        var sources = Enumerable.Range(0, 60).Select(i => _ears.Mixer.CreateSource(i % 2 == 0 ? "music" : "fight")).ToArray();
        foreach (var source in sources) source.Play(clips[^1]);
        float[] block = new float[1024];
        // One block up front lets first-time allocations happen before counting starts.
        _ears.Mixer.Fill(block);

        bool done = false;
        long allocated = 0;
        var card = new Thread(() =>
        {
            // This counter covers the calling thread alone, so it has to be read at both ends
            // inside the thread.
            long before = GC.GetAllocatedBytesForCurrentThread();
            while (!Volatile.Read(ref done)) _ears.Mixer.Fill(block);
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        });
        card.Start();
        var random = new Random(1);
        for (int i = 0; i < 200_000; i++)
        {
            var source = sources[random.Next(sources.Length)];
            if (random.Next(4) == 0) source.Stop();
            else if (random.Next(4) == 0) source.Next = clips[random.Next(clips.Length)];
            else source.Play(clips[random.Next(clips.Length)]);
        }
        Volatile.Write(ref done, true);
        card.Join();

        Assert.InRange(allocated, 0, 1000); // the first wait for a lock may need a little
        // A clip and its follower last at most 90 ms together, so 0.2 s brings each source to its
        // end.
        _ears.Hear(0.2f);
        Assert.All(sources, source => Assert.False(source.IsPlaying));
    }
}
