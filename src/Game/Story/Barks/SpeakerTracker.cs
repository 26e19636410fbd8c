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
        Leave();
        var speaker = _speakerDef = entity.GenerateSpeakerDefinition();
        _barkService.RegisterSpeaker(speaker);
        _life.Disposable = Object.Get<BaseStats>()?.ObserveIsDead().Subscribe(dead =>
        {
            if (dead) _barkService.MarkSpeakerAsDead(speaker);
            else _barkService.MarkSpeakerAsAlive(speaker);
        });
    }

    protected override void OnDestroyed() => Leave();

    private void Leave()
    {
        _life.Disposable = null;
        if (_speakerDef != null) _barkService.UnregisterSpeaker(_speakerDef);
    }
}
