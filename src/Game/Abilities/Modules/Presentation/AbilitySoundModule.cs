using Engine.Content;
using Engine.Sound;
using Talvik.Audio;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Plays a sound at the caster.</summary>
public sealed class AbilitySoundModule : AbilityModule
{
    /// <summary>Seconds before the sound.</summary>
    [Authored] private float _audioDelay;
    [Authored] private AudioDefinition? _audioDefinition;

    /// <summary>The cast lasts until the sound begins.</summary>
    [Authored] private bool _waitForAudioFinish;

    private AudioSource? _audioSource;

    public override void Activate(BaseStats[] targets)
    {
        if (_waitForAudioFinish) After(_audioDelay, Play);
        else Later(_audioDelay, Play);
    }

    /// <summary>Also stops a sound that has begun.</summary>
    public override void Cancel()
    {
        if (_audioSource.Exists()) _audioSource.Object.Destroy();
        base.Cancel();
    }

    private void Play() => _audioSource = _audioDefinition?.CreateSourceAndPlay(AbilitySource.Transform);
}
