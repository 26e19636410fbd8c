using Engine.Sound;
using Engine.Sound.Measuring;
using Engine.Sound.Mixing;
using Engine.Sound.Synthesis;

namespace Sounds;

/// <summary>Measures a recording of the game against the limits of the mix.</summary>
/// <param name="card">What a sound card has played meanwhile, if anybody listened.</param>
internal sealed class RecordingSheet(string file, string? card)
{
    private const int Chunk = Waveform.Rate / 100, StretchSeconds = 10;

    /// <summary>Where the mixer's limiter begins to work.</summary>
    private const float Ceiling = 0.89f;

    private readonly Waveform _all = Read(file, 1);
    private readonly Waveform _music = Read(Recording.MusicFile(file), Recording.PartGain);
    private readonly Waveform _effects = Read(Recording.EffectsFile(file), Recording.PartGain);
    private bool _holds = true;

    /// <returns>Whether all limits hold.</returns>
    public bool Print(CueSheet cues)
    {
        PrintStretches(cues);
        cues.Print();
        var whole = new SoundReport(_all, loops: false);
        var excess = Peaks(_music, _effects).Select(static peak => Decibels.FromGain(peak / Ceiling)).ToList();
        Console.WriteLine($"\n{whole.Seconds:0} s; music {Loudness.Of(_music):0.0} LUFS, effects {Loudness.Of(_effects):0.0} LUFS");
        Check("loudness, LUFS", whole.Loudness, -21, -15);
        Check("loudest 3 s, LUFS", Enumerable.Range(0, (int)whole.Seconds - 2).Max(second => LoudnessOf(_all, second, 3)), -21, -12);
        // Once in some minutes many loud sounds meet. Above 0 dB a card would distort them; 6 dB too much is twice what fits.
        Check("true peak, dB", whole.Peak, -12, 0);
        Check("clipped samples", _all.Channels.Sum(CountClipped), 0, 0);
        Check("limiter at work, % of the time", 100.0 * excess.Count(static over => over > 0) / excess.Count, 0, 0.5);
        Check($"limiter at most, dB (at {excess.IndexOf(excess.Max()) / 100.0:0.0} s)", Math.Max(0, excess.Max()), 0, 6);
        Check("power in 2.5-5 kHz, %", 100 * whole.Harsh, 0, 10);
        Check("offset, thousandths", 1000 * whole.Offset, 0, 2);
        CheckFew("silences above 2 s", [.. Silences()]);
        CheckFew("clicks in music and ambience", [.. Clicks(_music.Left.ToArray(), cues)]);
        CheckFew("sounds that were not ready", [.. cues.Missed()]);
        double mostBreaks = Math.Floor(whole.Seconds / 300); // a busy machine may be late now and then
        if (card != null) CheckFew("breaks on the way to the card", [.. new CardSheet(file, card).Breaks()], mostBreaks);
        return _holds;
    }

    private void PrintStretches(CueSheet cues)
    {
        Console.WriteLine("second    all  music effects");
        for (int second = 0; second + StretchSeconds <= _all.Seconds; second += StretchSeconds)
        {
            double[] parts = [.. new[] { _all, _music, _effects }.Select(part => LoudnessOf(part, second, StretchSeconds))];
            Console.WriteLine($"{second,6} {parts[0],6:0.0} {parts[1],6:0.0} {parts[2],7:0.0}  {cues.Describe(second, StretchSeconds)}");
        }
    }

    private void Check(string what, double value, double least, double most)
    {
        bool holds = value >= least && value <= most;
        _holds &= holds;
        Console.WriteLine($"{what,-34} {value,7:0.00}  {least} to {most}{(holds ? "" : "  FAULT")}");
    }

    private void CheckFew(string what, string[] found, double most = 0)
    {
        Check(what, found.Length, 0, most);
        if (found.Length > 0) Console.WriteLine($"    {string.Join(", ", found.Take(20))}");
    }

    /// <summary>Stretches that stay below -60 dB.</summary>
    private IEnumerable<string> Silences()
    {
        int since = 0;
        for (int i = 0; i <= _all.Length; i++)
        {
            if (i < _all.Length && Math.Max(Math.Abs(_all.Left[i]), Math.Abs(_all.Right[i])) < 0.001f) continue;
            if (i - since > 2 * Waveform.Rate) yield return $"{(double)since / Waveform.Rate:0.0} to {(double)i / Waveform.Rate:0.0} s";
            since = i;
        }
    }

    /// <summary>
    /// Steps from one sample to the next that are twice as large as any other within 10 ms; a drum makes many large steps.
    /// Small ones count only where music or ambience begins: elsewhere they are clocks and candles.
    /// </summary>
    private static IEnumerable<string> Clicks(float[] sound, CueSheet cues)
    {
        for (int i = Chunk + 1; i < sound.Length - Chunk; i++)
        {
            float half = Step(i) / 2;
            bool isAlone = half > 0.002f;
            for (int away = 3; isAlone && away < Chunk; away++) isAlone = Step(i - away) < half && Step(i + away) < half;
            double second = (double)i / Waveform.Rate;
            if (isAlone && (half > 0.03f || cues.ChangesBackgroundAt(second))) yield return $"{second:0.000} s";
        }

        float Step(int at) => Math.Abs(sound[at] - sound[at - 1]);
    }

    /// <summary>The peak of the sum in every 10 ms.</summary>
    private static IEnumerable<float> Peaks(Waveform one, Waveform other) => Enumerable.Range(0, one.Length / Chunk).Select(chunk =>
        Enumerable.Range(chunk * Chunk, Chunk)
            .Max(i => Math.Max(Math.Abs(one.Left[i] + other.Left[i]), Math.Abs(one.Right[i] + other.Right[i]))));

    private static double LoudnessOf(Waveform sound, int second, int seconds)
    {
        using var part = new Waveform(seconds * Waveform.Rate);
        sound.Left.Slice(second * Waveform.Rate, part.Length).CopyTo(part.Left);
        sound.Right.Slice(second * Waveform.Rate, part.Length).CopyTo(part.Right);
        return Math.Max(Decibels.Silence, Loudness.Of(part));
    }

    private static int CountClipped(MonoSound channel) => channel.Samples.ToArray().Count(static value => Math.Abs(value) >= 0.999f);

    private static Waveform Read(string file, float writtenWithGain)
    {
        short[] samples = WavReader.Read(file);
        var sound = new Waveform(samples.Length / 2);
        for (int i = 0; i < sound.Length; i++)
        {
            sound.Left[i] = samples[2 * i] * Samples.Step / writtenWithGain;
            sound.Right[i] = samples[2 * i + 1] * Samples.Step / writtenWithGain;
        }
        return sound;
    }
}
