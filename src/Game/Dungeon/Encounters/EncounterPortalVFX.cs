using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Audio;

namespace Talvik.Encounters;

/// <summary>
/// The portal through which a party comes and goes. It closes behind them, even while the game stands still for a talk: it would hide who speaks.
/// </summary>
public sealed class EncounterPortalVFX : Behaviour
{
    private const float ClosingTime = 2;

    [Authored] private AudioDefinition? _portalStartAudio;
    [Authored] private AudioDefinition? _portalEndAudio;

    /// <summary>Seconds that the portal stays open behind the party.</summary>
    [Authored] private float _portalStayLength = 2;

    [Inject] private readonly EncounterService _encounterService = null!;

    private Animator? _animator;
    private bool _triggered;

    public void ClosePortal()
    {
        if (_triggered) return;
        _triggered = true;
        _portalEndAudio?.CreateSourceAndPlay(Transform);
        _animator?.States.SetTrigger("ClosePortal");
        Object.Destroy(ClosingTime);
    }

    protected override void OnCreated()
    {
        _animator = Object.Get<Animator>();
        _animator?.InRealTime = true;
        Keep(_encounterService.ObservePortalInEvent.Merge(_encounterService.ObservePortalOutEvent)
            .Subscribe(_ => Keep(Observable.Timer(TimeSpan.FromSeconds(_portalStayLength), StreamTime.Real).Subscribe(_ => ClosePortal()))));
        _portalStartAudio?.CreateSourceAndPlay(Transform);
    }
}
