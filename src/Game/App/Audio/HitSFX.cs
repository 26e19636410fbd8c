/*
 * Answers each loss of health with a randomly drawn clip, played through a single audio source
 * that it creates at start under its own object.
 */
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using R3;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Audio;

/// <summary>Plays one of several clips whenever its entity loses health. Heroes and foes use `FighterSounds` instead.</summary>
public sealed class HitSFX : Behaviour
{
    [Authored] private AudioClip[] _audioClips = [];

    /// <summary>The mixer's group.</summary>
    [Authored] private string _output = "fight";

    private EntityComponentCache _componentCache = null!;
    /// <summary>
    /// Null if the entity has no stats; the audio source is still created then, but nothing is
    /// subscribed and no clip plays.
    /// </summary>
    private BaseStats? _stats;
    private AudioSource _audioSourceComponent = null!;

    public EntityComponentCache ComponentCache => _componentCache;

    protected override void OnCreated()
    {
        _componentCache = EntityComponentCache.CreateCache(this);
        _stats = _componentCache.GetCachedComponent<BaseStats>();
    }

    protected override void OnStarted()
    {
        _audioSourceComponent = new SceneObject("Audio", Object).Add<AudioSource>();
        _audioSourceComponent.Group = _output;
        _audioSourceComponent.IsPlaced = true;
        if (_stats != null) Keep(_stats.OnHealthChanged.Where(static change => change.Delta < 0).Subscribe(_ => Play()));
    }

    private void Play()
    {
        // With three clips the draw gives index 0, 1 or 2, so one clip may come twice in a row; an
        // empty array stays silent.
        if (_audioClips.Length > 0) _audioSourceComponent.Play(_audioClips[GameRandom.Below(_audioClips.Length)]);
    }
}
