using Engine.Content;
using Engine.Objects;
using Talvik.Audio;

namespace Talvik.Presentation.Effects;

/// <summary>What one hears when an effect begins.</summary>
public sealed class EffectSound : Behaviour
{
    [Authored(Required = true)] private AudioDefinition _sound = null!;

    protected override void OnStarted() => _sound.CreateSourceAndPlay(Transform);
}
