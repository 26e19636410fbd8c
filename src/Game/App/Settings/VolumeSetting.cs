using Engine.Sound;
using Engine.Sound.Mixing;
using Engine.Streams;
using R3;

namespace Talvik.Settings;

/// <summary>How loud the player wants one of the mixer's volumes, from 0, silent, to 1, as loud as it was mixed.</summary>
internal sealed class VolumeSetting : IDisposable
{
    private const float LowestGain = 0.0001f;

    private readonly CurrentValue<float> _value = new(1);
    private readonly IDisposable _subscription;

    public VolumeSetting(Mixer mixer, string volume)
    {
        float full = mixer.GetVolume(volume) is { } decibels ? Decibels.ToGain(decibels) : 0;
        _subscription = _value.Subscribe(value =>
            mixer.SetVolume(volume, Decibels.FromGain(Math.Clamp(value, 0, 1) * (full - LowestGain) + LowestGain)));
    }

    public Observable<float> Observe => _value;

    public float Value
    {
        get => _value.Value;
        set => _value.Value = value;
    }

    public void Dispose() => _subscription.Dispose();
}
