using Engine.Content;
using Engine.Sound.Synthesis;

namespace Engine.Sound;

/// <summary>A sound that sources play. It is handed about at once and can be heard when it is ready.</summary>
public class AudioClip : Asset
{
    private static long _uses;

    private TaskCompletionSource _ready = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private volatile Samples? _samples;

    /// <param name="sound">The sound of which this is one take.</param>
    /// <param name="longest">Seconds that it lasts at most.</param>
    public AudioClip(string name, string sound, float longest)
    {
        AssetName = name;
        Sound = sound;
        Seconds = longest;
    }

    public AudioClip(string name, Samples samples) : this(name, name, samples.Seconds) => Complete(samples);

    /// <summary>The name that all takes of a sound share.</summary>
    public string Sound { get; }

    /// <summary>Decibels by which the music steps back while this is heard.</summary>
    public float Ducks { get; init; }

    /// <summary>Its length; until it is ready, the longest that it may turn out to have.</summary>
    public float Seconds { get; private set; }
    public bool IsReady => _samples != null;
    public Task Ready => _ready.Task;

    /// <summary>None until it is ready.</summary>
    public Samples? Samples => _samples;

    /// <summary>
    /// Has the clip made next, or loaded: a long one is in memory only around the time when it is played. Told whether it is needed at once.
    /// </summary>
    internal Action<bool>? Fetch { get; set; }

    /// <summary>Higher for the clip that was expected or heard later.</summary>
    internal long LastUse { get; private set; }

    /// <summary>Sources that are playing it. Only the mixing thread counts.</summary>
    internal int Players { get; set; }

    /// <summary>What is heard when it begins next.</summary>
    internal virtual AudioClip Turn => this;

    /// <summary>Says that the clip will be played. Music and ambience are loaded only then.</summary>
    /// <param name="soon">Before all others, rather than after those that are due by now.</param>
    public virtual void Expect(bool soon = true)
    {
        NoteUse();
        if (!IsReady) Fetch?.Invoke(soon);
    }

    public void Complete(Samples samples)
    {
        Seconds = samples.Seconds;
        _samples = samples;
        _ready.TrySetResult();
    }

    /// <summary>It has begun.</summary>
    internal virtual void PassTurn() { }

    internal void NoteUse() => LastUse = Interlocked.Increment(ref _uses);

    /// <summary>Makes it last as long as it may, without a sound.</summary>
    internal void CompleteInSilence() => Complete(new Samples([], 1, (int)(Seconds * Waveform.Rate)));

    /// <summary>Lets go of the samples until the clip is expected again.</summary>
    internal void Release()
    {
        _ready = new(TaskCreationOptions.RunContinuationsAsynchronously);
        _samples = null;
    }
}
