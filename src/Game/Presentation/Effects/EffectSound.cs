using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Talvik.Audio;

namespace Talvik.Presentation.Effects;

/// <summary>What one hears when an effect begins.</summary>
public sealed class EffectSound : Behaviour
{
    [Authored(Required = true)] private AudioDefinition _sound = null!;

    /// <summary>Seconds until it is heard.</summary>
    [Authored] private float _delay;

    protected override void OnStarted() => Play().Detach();

    private async Task Play()
    {
        if (_delay > 0) await Wait.Seconds(_delay);
        if (!IsDestroyed) _sound.CreateSourceAndPlay(Transform);
    }
}
