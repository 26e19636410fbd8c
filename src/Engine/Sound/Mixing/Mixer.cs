using Engine.Sound.Recipes;
using Engine.Sound.Synthesis;
using Engine.Sound.Synthesis.Effects;

namespace Engine.Sound.Mixing;

/// <summary>
/// Mixes all sources, 10 ms at a time. A sound card's thread takes the sound out, or the game lets time pass without a card;
/// the game may start, change and stop sources meanwhile, and neither waits for the other.
/// </summary>
public sealed class Mixer
{
    public const int Rate = Waveform.Rate;

    /// <summary>Samples by which all sound comes out late, because peaks are turned down ahead of time.</summary>
    public const int Delay = 2 * Limiter.Delay;

    internal const string MusicVolume = "MusicVolume";

    /// <summary>Every change of loudness takes one chunk, and so does the fade of a sound that is cut off.</summary>
    internal const int ChunkSize = Rate / 100;

    /// <summary>How long music takes to step back for something else, and to come forward again.</summary>
    internal const float RetreatSeconds = 0.08f, ReturnSeconds = 0.6f;

    private const float ChunkSeconds = (float)ChunkSize / Rate, MuffledLevel = -6;
    private const string MasterVolume = "AudioVolume";
    private const int CrowdSize = 3, CrowdChunks = 6;

    private readonly Dictionary<string, MixerVolume> _volumes = new() { [MasterVolume] = new() };
    private readonly Dictionary<string, MixerGroup> _groups = [];

    /// <summary>Guarded by the gate.</summary>
    private readonly List<MixerSource> _playing = [];

    /// <summary>Held while sound is mixed: it is taken out in one place at a time.</summary>
    private readonly Lock _mixing = new();
    private readonly List<MixerSource> _mixed = [];
    private readonly Ranking _ranking = new();
    private readonly ClipReader _reader = new();
    private readonly Output _output = new();
    private Glide _musicLevel = new(0, RetreatSeconds, ReturnSeconds);
    private long _chunk;
    private Recording? _recording;
    private int _taken = 2 * ChunkSize;
    private double _due;

    public Mixer(IReadOnlyDictionary<string, GroupSettings> groups)
    {
        Listener = new Listener(Gate);
        foreach (var (name, group) in groups)
        {
            if (!_volumes.TryGetValue(group.Volume, out var volume)) _volumes[group.Volume] = volume = new MixerVolume();
            _groups[name] = new MixerGroup(name, group, volume);
        }
    }

    public Listener Listener { get; }

    /// <summary>Guards what the game and the mixing thread tell each other; held for moments only.</summary>
    internal Lock Gate { get; } = new();

    /// <summary>Music and ambience sound as from next door, quieter and without heights.</summary>
    public bool MuffleMusic { get; set; }

    /// <summary>Decibels of music and ambience, apart from the player's volume. A change is heard as a quick fade.</summary>
    public float MusicLevel { get; set; }

    /// <summary>All that is mixed goes into this recording too. Nothing more is written when it has been taken away again.</summary>
    public Recording? Recording
    {
        get => _recording;
        set
        {
            lock (_mixing) _recording = value;
        }
    }

    public MixerGroup Group(string name) => _groups.TryGetValue(name, out var group)
        ? group
        : throw new KeyNotFoundException($"No sounds are grouped as '{name}'.");

    public MixerSource CreateSource(string group) => new(this, Group(group));

    /// <summary>
    /// Decibels of "AudioVolume", which is above all, "MusicVolume" or "EffectsVolume"; none for a name that doesn't exist.
    /// </summary>
    public float? GetVolume(string name) => _volumes.GetValueOrDefault(name)?.Decibels;

    public void SetVolume(string name, float decibels)
    {
        if (_volumes.TryGetValue(name, out var volume)) volume.Decibels = decibels;
    }

    /// <summary>Gives the next stretch of sound, left and right in turn, <see cref="Rate"/> pairs a second.</summary>
    public void Fill(Span<float> output)
    {
        lock (_mixing)
        {
            while (output.Length > 0)
            {
                if (_taken == _output.Chunk.Length)
                {
                    Mix(audible: true);
                    _taken = 0;
                }
                int count = Math.Min(output.Length, _output.Chunk.Length - _taken);
                _output.Chunk.AsSpan(_taken, count).CopyTo(output);
                _taken += count;
                output = output[count..];
            }
        }
    }

    /// <summary>Lets time pass when no sound card takes the sound out. Nothing is mixed then, unless it is recorded.</summary>
    public void Advance(double seconds)
    {
        lock (_mixing)
        {
            for (_due += seconds * Rate; _due >= ChunkSize; _due -= ChunkSize) Mix(audible: _recording != null);
        }
    }

    /// <summary>Called under the gate.</summary>
    internal void Add(MixerSource source)
    {
        if (source.IsListed) return;
        source.IsListed = true;
        _playing.Add(source);
    }

    /// <summary>How loud one more take of a sound may be when others of it have just begun: together they would drown all else.</summary>
    internal float ShareInCrowd(AudioClip clip, MixerSource newcomer)
    {
        int count = 0;
        foreach (var source in _mixed)
            if (source != newcomer && source.Playing?.Sound == clip.Sound && source.CrowdShare > 0 && source.Started > _chunk - CrowdChunks)
                count++;
        return count < CrowdSize ? 1f / ((1 + count) * (1 + count)) : 0;
    }

    private void Mix(bool audible)
    {
        _chunk++;
        foreach (var group in _groups.Values) group.Advance(ChunkSeconds, group.IsMusic ? MusicLevel : 0);
        lock (Gate)
        {
            _mixed.Clear();
            _mixed.AddRange(_playing);
            foreach (var source in _mixed) source.Begin(_chunk, audible);
        }
        if (audible) MixAudibly();
        foreach (var source in _mixed) source.Move();
        lock (Gate)
        {
            for (int i = _playing.Count - 1; i >= 0; i--)
            {
                if (_playing[i].End()) continue;
                _playing[i].IsListed = false;
                _playing.RemoveAt(i);
            }
        }
    }

    private void MixAudibly()
    {
        _ranking.Choose(_mixed);
        float step = MuffleMusic ? MuffledLevel : 0;
        foreach (var source in _mixed)
            if (source.IsHeard) step = Math.Min(step, source.Playing!.Ducks);
        _musicLevel.Move(step, ChunkSeconds);

        _output.Clear();
        float retreat = Decibels.ToGain(_musicLevel.Value);
        foreach (var source in _mixed)
        {
            bool isMusic = source.Group.IsMusic;
            bool stepsBack = isMusic && source.Playing is not { Ducks: < 0 }; // what the music makes room for may be music itself
            source.Mix(_reader, isMusic ? _output.Music : _output.Effects, stepsBack ? retreat : 1);
        }
        _output.Finish(_volumes[MasterVolume].Gain, MuffleMusic);
        _recording?.Write(_output, _mixed, Listener);
    }
}
