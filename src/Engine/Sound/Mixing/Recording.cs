using Engine.Sound.Measuring;

namespace Engine.Sound.Mixing;

/// <summary>
/// Writes what the mixer gives out into a WAV file. Beside it go music and effects apart, as they are before the limiter, and a list of
/// the sounds that began: seconds, name, group, decibels and <see cref="Fate"/>. The files are complete when it is disposed.
/// </summary>
public sealed class Recording(string file) : IDisposable
{
    /// <summary>Music and effects are written this much weaker, so that their peaks fit the file.</summary>
    public const float PartGain = 0.5f;

    private readonly WavWriter _all = new(file), _music = new(MusicFile(file)), _effects = new(EffectsFile(file));
    private readonly StreamWriter _cues = new(CueFile(file));
    private readonly float[] _part = new float[2 * Mixer.ChunkSize];
    private HashSet<(MixerSource Source, long Started, AudioClip Clip, bool IsReady)> _playing = [], _playedBefore = [];
    private long _chunks;

    /// <summary>Whether a sound was heard when it began, or why not.</summary>
    public enum Fate
    {
        Heard,
        NotReady,
        Muted,
        TooFar,
        CrowdedOut,
    }

    public static string MusicFile(string file) => Path.ChangeExtension(file, "music.wav");

    public static string EffectsFile(string file) => Path.ChangeExtension(file, "effects.wav");

    public static string CueFile(string file) => Path.ChangeExtension(file, "cues.txt");

    public void Dispose()
    {
        _all.Dispose();
        _music.Dispose();
        _effects.Dispose();
        _cues.Dispose();
    }

    internal void Write(Output output, List<MixerSource> sources, Listener listener)
    {
        _all.Write(output.Chunk);
        Write(output.Music, _music);
        Write(output.Effects, _effects);
        (_playing, _playedBefore) = (_playedBefore, _playing);
        _playing.Clear();
        foreach (var source in sources)
        {
            if (source.Playing is not { } clip) continue;
            var playing = (source, source.Started, clip, clip.IsReady);
            _playing.Add(playing);
            if (!_playedBefore.Contains(playing)) WriteCue(source, clip, source.IsPlaced ? listener.Hear(source.Position).Gain : 1);
        }
        _chunks++;
    }

    private void Write(Bus bus, WavWriter part)
    {
        for (int i = 0; i < Mixer.ChunkSize; i++) (_part[2 * i], _part[2 * i + 1]) = (bus.Left[i] * PartGain, bus.Right[i] * PartGain);
        part.Write(_part);
    }

    private void WriteCue(MixerSource source, AudioClip clip, float nearness)
    {
        var fate = !clip.IsReady ? Fate.NotReady
            : source.Mute ? Fate.Muted
            : nearness == 0 ? Fate.TooFar
            : source.IsHeard || source.Volume == 0 ? Fate.Heard // music begins its fade at no volume
            : Fate.CrowdedOut;
        float level = Decibels.FromGain(source.Volume * nearness * source.CrowdShare * source.Group.Gain);
        _cues.WriteLine($"{(double)_chunks * Mixer.ChunkSize / Mixer.Rate:0.00} {clip.Sound} {source.Group.Name} {level:0.0} {fate}");
    }
}
