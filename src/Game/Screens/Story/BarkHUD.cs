using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Barks;
using Talvik.Common.Objects;
using Talvik.Common.Streams;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Common.UI;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.UI;

namespace Talvik.Screens.Story;

/// <summary>
/// Shows what heroes and foes call out: a new panel slides in, the older ones, its children, move up and fade. In a fight there is one at a
/// time, and it waits for a calm moment: nobody speaks while a great blow is wound up. All of it stands in one place, where nobody fights.
/// </summary>
public sealed class BarkHUD : Behaviour
{
    /// <summary>Seconds in which the barks of one moment gather before one of them is chosen.</summary>
    private const float GatheringTime = 0.5f;

    /// <summary>Units. Nobody reads half a line, so it is whole from the beginning.</summary>
    private const float SlideDistance = 16;

    /// <summary>Seconds for which a bark waits until the player has eyes for it. After that its moment is long gone.</summary>
    private const float Patience = 6;

    /// <summary>Seconds in which players have found the card for a foe who stands open.</summary>
    private const float FirstLook = 2;

    /// <summary>Seconds that most barks take to be read.</summary>
    private const float TakesToRead = 2.5f;

    /// <summary>Frames from one look whether its moment has come to the next.</summary>
    private const int BetweenLooks = 6;

    /// <summary>Template of a bark. Its height is the step by which older panels move up.</summary>
    [Authored(Required = true)] private BarkPanel _barkPanel = null!;

    /// <summary>Template of an answer.</summary>
    [Authored(Required = true)] private BarkPanel _replyPanel = null!;

    [Authored] private TweenParameters _scrollParams = new();

    /// <summary>Only delay and duration count.</summary>
    [Authored] private TweenParameters _fadeParams = new();
    [Authored] private TweenParameters _appearParams = new();
    [Authored] private bool _appearLeftToRight;

    [Inject] private readonly BarkService _barkService = null!;
    [Inject] private readonly BossEntranceService _bossEntranceService = null!;
    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly StormBreakService _stormBreakService = null!;
    [Inject] private readonly UIService _uiService = null!;

    /// <summary>Tells what a foe is about to do.</summary>
    private BarkPanel? _warning;
    private CancellationTokenSource? _cancelTokenSource, _fadeCancelTokenSource = new();
    private bool _replying = true, _othersSpeak, _isTooLateToWarn;
    private double _waitsSince = double.NaN, _readAt;

    protected override void OnStarted()
    {
        Keep(_dialogueService.ObserveDialogueActive()
            .CombineLatest(_bossEntranceService.ObserveEntering, _bossFallService.ObserveFalling, _stormBreakService.ObserveMaker,
                static (active, entering, falling, stormy) => active || (entering ?? falling ?? stormy) != null)
            .Subscribe(speaks =>
            {
                _othersSpeak = speaks;
                if (speaks && _encounterService.InEvent) Hush();
            }));
        Keep(_barkService.ObserveActiveBark().Delay(TimeSpan.FromSeconds(GatheringTime))
            .Where(_ => _barkService.ActiveBarks.Count > 0 && !_othersSpeak).Subscribe(_ => ProcessBarks()));
        Keep(_barkService.ObserveSpeakers().Subscribe(Silence));
        Keep(_encounterService.ObserveEncounterPartyInitialised.Subscribe(_ => Hush())); // a remark belongs to its room
    }

    protected override void OnFrame()
    {
        if (_warning.Exists() && GreatBlows.FindNext(_combatService) is { } blow && _warning.Bark!.IsBeliedBy(blow)) Hush();
        if (!double.IsNaN(_waitsSince) && !_othersSpeak && GameTime.Frame % BetweenLooks == 0) ProcessBarks();
    }

    protected override void OnDestroyed()
    {
        ThreadingUtils.Stop(ref _cancelTokenSource);
        ThreadingUtils.Stop(ref _fadeCancelTokenSource);
    }

    private static void Slide(UiRect panel, Vector2 to, TweenParameters parameters, CancellationToken token)
    {
        var from = panel.AnchoredPosition;
        TweenUtils.TweenTask(parameters, part => panel.AnchoredPosition = Vector2.Lerp(from, to, part), null, token).Detach();
    }

    /// <summary>Two voices at once are one too many.</summary>
    private void Hush()
    {
        foreach (var panel in Object.GetAllBelow<BarkPanel>()) panel.Object.Destroy();
    }

    /// <summary>Whoever falls says no more, unless it is about that.</summary>
    private void Silence(IReadOnlyDictionary<SpeakerDefinition, BarkService.SpeakerState> speakers)
    {
        foreach (var panel in Object.GetAllBelow<BarkPanel>())
        {
            if (panel is not { Speaker: { } speaker, Bark.AllowDeadSpeaker: false } || speakers.GetValueOrDefault(speaker)?.Alive != false) continue;
            panel.Object.Destroy();
            _readAt = 0;
        }
    }

    private void ProcessBarks()
    {
        bool isBlowComing = _encounterService.InEvent && GreatBlows.IsAnyWoundUp(_combatService);
        _isTooLateToWarn |= isBlowComing;
        if (isBlowComing || _uiService.IsNoticeShown || IsTooLateToRead()
            || (_encounterService.InEvent && (GameTime.RealSeconds < _readAt || IsAnyToStrike())))
        {
            if (double.IsNaN(_waitsSince)) _waitsSince = GameTime.Seconds;
            if (GameTime.Seconds < _waitsSince + Patience) return;
        }
        else if (_barkService.ChooseActiveBark(_isTooLateToWarn ? static bark => !bark.IsWarning : null) is { } bark && IsItsTurn(bark)
            && _barkService.BestSpeakerForBark(bark) is { } speaker)
        {
            Show(bark, speaker);
            _barkService.BarkUsed(bark, reading: (float)(_readAt - GameTime.RealSeconds));
        }
        (_waitsSince, _isTooLateToWarn) = (double.NaN, false);
        _barkService.ClearActiveBarks();
    }

    /// <summary>
    /// Whether players are after somebody who stands open. From that to the next great blow there may be no calm moment, so what a foe has learnt
    /// does not wait for the end of it.
    /// </summary>
    private bool IsAnyToStrike() => GreatBlows.IsAnyOpen(_combatService)
        && !(GameTime.Seconds >= _waitsSince + FirstLook && _barkService.ActiveBarks.Any(static bark => bark.TellsRule));

    /// <summary>Whether players would have to look at a foe before they have read a line. What warns of a blow holds it back.</summary>
    private bool IsTooLateToRead() => _encounterService.InEvent && !_barkService.ActiveBarks.Any(static bark => bark.IsWarning)
        && GreatBlows.FindForetold(_combatService)?.RemainingChargeValue < TakesToRead;

    /// <summary>Outside of fights only an answer may join a line that is still there, or something that matters more.</summary>
    private bool IsItsTurn(BarkDefinition bark) => Object.GetAllBelow<BarkPanel>()
        .TrueForAll(panel =>
            panel.Bark != bark && (_encounterService.InEvent || bark.Reply || panel.Bark is not { } shown || bark.BarkTier > shown.BarkTier));

    private void Show(BarkDefinition bark, SpeakerDefinition speaker)
    {
        var token = ThreadingUtils.Restart(ref _cancelTokenSource);
        var older = Object.Children;
        for (int i = 0; i < older.Count; i++)
        {
            if (!older[i].ActiveInScene || _encounterService.InEvent) older[i].Destroy();
            else Slide((UiRect)older[i].Transform, new Vector2(0, _barkPanel.Rect.Height * (older.Count - i)), _scrollParams, token);
        }
        _replying = !_replying && bark.Reply;
        var panel = (_replying ? _replyPanel : _barkPanel).Copy(Object, Container);
        panel.Dress(bark, speaker);
        _warning = bark.IsWarning ? panel : null;
        panel.Rect.AnchoredPosition = new Vector2(_appearLeftToRight ? -SlideDistance : SlideDistance, 0);
        Slide(panel.Rect, Vector2.Zero, _appearParams, token);
        float reading = ReadingTime.Of(panel.Line);
        _readAt = GameTime.RealSeconds + reading;
        UIUtils.Fade(panel.Object.Get<CanvasGroup>(), fadeIn: false, _fadeParams.Duration, MathF.Max(reading, _fadeParams.Delay),
            disableOnCompleteOut: true, cancellationToken: _fadeCancelTokenSource!.Token).Detach();
    }
}
