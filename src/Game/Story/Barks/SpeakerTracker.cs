/*
 * Registers a speaker made from an entity with the bark service, and marks it as alive or dead as
 * its stats and the enabling of this behaviour change. It is unregistered when the object is
 * destroyed or another entity is set.
 */
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Barks;

/// <summary>Makes a hero or foe a speaker, and reports when they fall and get up.</summary>
public sealed class SpeakerTracker : Behaviour
{
    [Inject] private readonly BarkService _barkService = null!;

    private readonly SerialDisposable _life = new();
    private SpeakerDefinition? _speakerDef;

    public void SetEntity(EntityConfig entity)
    {
        // Has to come before the field is overwritten, or the old speaker could no longer be
        // unregistered.
        Leave();
        _speakerDef = entity.GenerateSpeakerDefinition();
        _barkService.RegisterSpeaker(_speakerDef);
        _life.Disposable = Object.Get<BaseStats>()?.ObserveIsDead().Subscribe(dead => Report(canSpeak: !dead && Runs));
    }

    /// <summary>
    /// The pattern also holds for null, so a speaker without stats counts as alive.
    /// </summary>
    protected override void OnEnabled() => Report(canSpeak: Object.Get<BaseStats>() is not { IsDead: true });

    /// <summary>A hero whom a lesson hides must not be heard.</summary>
    protected override void OnDisabled() => Report(canSpeak: false);

    protected override void OnDestroyed() => Leave();

    private void Report(bool canSpeak)
    {
        // Until SetEntity has run there is no speaker to mark.
        if (_speakerDef == null) return;
        if (canSpeak) _barkService.MarkSpeakerAsAlive(_speakerDef);
        else _barkService.MarkSpeakerAsDead(_speakerDef);
    }

    private void Leave()
    {
        _life.Disposable = null;
        if (_speakerDef != null) _barkService.UnregisterSpeaker(_speakerDef);
    }
}
