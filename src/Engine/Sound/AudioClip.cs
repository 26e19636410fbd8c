using Engine.Content;
using Engine.Sound.Synthesis;

namespace Engine.Sound;

/// <summary>A sound that sources play. It is handed about at once and can be heard when it is ready.</summary>
public class AudioClip : Asset
{
    private readonly TaskCompletionSource _ready = new(TaskCreationOptions.RunContinuationsAsynchronously);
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

    /// <summary>Has the clip made next, or found on the disk. Told whether it is needed at once.</summary>
    internal Action<bool>? Fetch { get; set; }

    /// <summary>What is heard when it begins next.</summary>
    internal virtual AudioClip Turn => this;

    /// <summary>Says that the clip will be played. Music and ambience are made ready only then.</summary>
    /// <param name="soon">Before all others, rather than after those that are due by now.</param>
    public virtual void Expect(bool soon = true)
    {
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

    /// <summary>Makes it last as long as it may, without a sound.</summary>
    internal void CompleteInSilence() => Complete(new Samples(default, 1, (int)(Seconds * Waveform.Rate)));
}
