using Engine.Content;
using Engine.Sound.Synthesis;

namespace Engine.Sound;

/// <summary>A sound that sources play. It is handed about at once and can be heard when it is ready.</summary>
public sealed class AudioClip : Asset
{
    private readonly TaskCompletionSource _ready = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly float _longest;
    private volatile Samples? _samples;

    /// <param name="sound">The sound of which this is one take.</param>
    /// <param name="longest">Seconds that it lasts at most.</param>
    public AudioClip(string name, string sound, float longest)
    {
        AssetName = name;
        Sound = sound;
        _longest = longest;
    }

    public AudioClip(string name, Samples samples) : this(name, name, samples.Seconds) => Complete(samples);

    /// <summary>The name that all takes of a sound share.</summary>
    public string Sound { get; }

    /// <summary>Decibels by which the music steps back while this is heard.</summary>
    public float Ducks { get; init; }

    /// <summary>Its length; until it is ready, the longest that it may turn out to have.</summary>
    public float Seconds => _samples?.Seconds ?? _longest;
    public bool IsReady => _samples != null;
    public Task Ready => _ready.Task;

    /// <summary>None until it is ready.</summary>
    public Samples? Samples => _samples;

    /// <summary>Set for a clip that is not loaded before somebody asks for it.</summary>
    internal Action? Fetch { get; set; }

    /// <summary>Says that the clip will be played soon. Long music is loaded only then.</summary>
    public void Expect()
    {
        Fetch?.Invoke();
        Fetch = null;
    }

    public void Complete(Samples samples)
    {
        _samples = samples;
        _ready.TrySetResult();
    }

    /// <summary>Makes it last as long as it may, without a sound.</summary>
    internal void CompleteInSilence() => Complete(new Samples([], 1, (int)(_longest * Waveform.Rate)));
}
