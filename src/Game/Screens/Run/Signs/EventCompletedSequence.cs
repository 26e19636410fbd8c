using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Streams;
using Talvik.Encounters;
using Talvik.Navigation;
using Talvik.Time;

namespace Talvik.Screens.Run;

/// <summary>
/// Shows a signpost when a fight is over and the way splits; after a boss in slow motion. It comes with the doors: until then players choose among
/// finds, and would take it for a part of that.
/// </summary>
public sealed class EventCompletedSequence : Behaviour
{
    /// <summary>Factor on the game's speed while the sign stays in a boss's room.</summary>
    [Authored] private float _partySlowdownFactor = 0.25f;

    /// <summary>Real seconds.</summary>
    [Authored] private float _forkPopupTime = 1.2f, _fadeInTime = 0.25f, _fadeOutTime = 0.25f;

    /// <summary>The sign for a won fight, which this sequence only keeps hidden.</summary>
    [Authored] private CanvasGroup? _waveCompletedPopupCanvasGroup;
    [Authored] private CanvasGroup? _forkPopupCanvasGroup;

    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly TimeService _timeService = null!;

    private PartyNavNode? _lastNode;
    private CancellationTokenSource? _cancelTaskSource;

    public bool IsActive { get; private set; }

    public async Task TriggerPopup(PartyNavNode node)
    {
        var token = ThreadingUtils.Restart(ref _cancelTaskSource);
        HideAll();
        IsActive = node.ConnectedNodes.Count > 1 && _forkPopupCanvasGroup != null;
        if (!IsActive) return;
        await Wait.Until(() => _navigationService.IsChoosing, token);
        float slowdown = _encounterService.CurrentEncounterValue?.HasBoss() == true ? _partySlowdownFactor : 1;
        await SlowMotionSign.Show(_forkPopupCanvasGroup!, _timeService, slowdown, (_fadeInTime, _forkPopupTime, _fadeOutTime), token);
        IsActive = false;
    }

    protected override void OnStarted()
    {
        HideAll();
        Keep(_navigationService.ObserveNodeChosen.Subscribe(_ => End()));
        Keep(_navigationService.ObserveActivePartyNode
            .CombineLatest(_encounterService.ObserveEventComplete, static (node, complete) => (node, complete)).DistinctUntilChanged()
            .Subscribe(now =>
            {
                if (now.complete && _lastNode is { IsDestroyed: false, NodeType: PartyNodeType.Event } && now.node != null)
                    TriggerPopup(now.node).Detach();
                _lastNode = now.node;
            }));
    }

    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _cancelTaskSource);

    private void End()
    {
        ThreadingUtils.Stop(ref _cancelTaskSource);
        HideAll();
        IsActive = false;
    }

    private void HideAll()
    {
        SlowMotionSign.Hide(_waveCompletedPopupCanvasGroup);
        SlowMotionSign.Hide(_forkPopupCanvasGroup);
    }
}
