using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Sound;
using Engine.Ui;
using R3;
using Talvik.Audio;
using Talvik.Common.Streams;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Conditions;
using Talvik.Config;
using Talvik.Dialogue;
using Talvik.Fight;
using Talvik.GameContexts;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Story;

/// <summary>The box with a line of dialogue. The first click writes the line out, the second goes on.</summary>
public sealed class DialogueScreenViewModel : AbstractViewModel<DialogueScreenModel>
{
    private const int LettersOfATick = 5;

    /// <summary>Real seconds in which whoever clicks on after the last line presses nothing that lay below it.</summary>
    private const float ClicksOn = 2;

    /// <summary>Seconds that auto-play leaves between two speakers, besides the time that a line takes to read.</summary>
    private const float Pause = 0.8f;

    [Authored(Required = true)] private Label _speakerNameText = null!;

    /// <summary>The tape that carries the name. It is authored on the party's side and mirrored for other speakers.</summary>
    [Authored(Required = true)] private UiRect _nameTape = null!;
    [Authored(Required = true)] private AnimatedText _speakerDialogueText = null!;

    /// <summary>The marker that more lines follow, with its looping motion.</summary>
    [Authored(Required = true)] private ComplexTweener _moreDialogueIcon = null!;
    [Authored(Required = true)] private Image _partySpeakerImage = null!;
    [Authored(Required = true)] private Image _enemySpeakerImage = null!;

    /// <summary>Show who spoke last on that side, while the other side speaks.</summary>
    [Authored] private Image? _partyListenerImage, _enemyListenerImage;

    /// <summary>Stands between the speakers.</summary>
    [Authored] private Image? _picture;
    [Authored(Required = true)] private AudioSource _audioSource = null!;

    /// <summary>Ticks while a line is written.</summary>
    [Authored] private AudioDefinition? _letterSound;
    [Authored(Required = true)] private Label _countdownText = null!;
    [Authored] private string _timeRemainingTextFormat = "##";

    /// <summary>Seconds after which a line goes on by itself under auto-play at the latest; 0 waits for the reader.</summary>
    [Authored] private float _delay = 4;

    /// <summary>The same for the first line of a dialogue.</summary>
    [Authored] private float _delayFirst = 6;
    [Authored(Required = true)] private Button _continueButton = null!;

    /// <summary>Shows the lines that hide nothing, and no others. All of its speakers stand on the left.</summary>
    [Authored] private bool _isSmall;

    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly UIService _uiService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly GameContextService _gameContextService = null!;
    [Inject] private readonly LevelEntryService _levelEntryService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private CancellationTokenSource? _line;
    private bool _autoPlayEnabled, _hasRoom, _isLeftToBeRead, _isClicked;

    /// <summary>When the present line came up, and how many seconds it takes to read, if it lets the player go on.</summary>
    private double _begunAt;
    private float _readingTime;

    private Sprite? _lastOfParty, _lastOfOthers;

    /// <summary>A line that stayed while it runs on would look like one that stops it.</summary>
    private bool IsFight => _combatService.ActiveEnemies.Length > 0;

    protected override void OnStarted()
    {
        Keep(_speakerDialogueText.ObserveAnimating.Where(static writing => !writing).Subscribe(_ => Model?.OnAnimationFinished?.Invoke()));
        Keep(_speakerDialogueText.LettersShown.Where(static count => count % LettersOfATick == 1)
            .Subscribe(_ => _audioService?.PlaySFX(_letterSound)));
        OnClick(_continueButton, model => _speakerDialogueText.CanBeSkipped ? _speakerDialogueText.SkipAnimation : () => GoOn(model));
        Keep(_continueButton.Clicked.Where(_ => _isLeftToBeRead).Subscribe(_ => StopReading()));
        Keep(_configService.ObserveConfig<TutorialConfig>().Subscribe(config => _autoPlayEnabled = config.AutoPlayTutorial));
        Keep(ObserveRoom().Subscribe(hasRoom =>
        {
            _hasRoom = hasRoom;
            if (!hasRoom && _isLeftToBeRead) StopReading();
        }));
        Keep(_dialogueService.ObserveDialogueScreenModel().CombineLatest(ObserveRoom(),
            (model, hasRoom) => model?.IsSmall == _isSmall && hasRoom ? model : null)
            .DistinctUntilChanged().Subscribe(model => Model = model));
    }

    /// <summary>
    /// A talk that the player takes along waits while rewards are shown, and on all pages of the college but the one from which a run begins:
    /// the others have no room for it.
    /// </summary>
    private Observable<bool> ObserveRoom() => !_isSmall ? Observable.Return(true)
        : _gameContextService.ObserveIsInHub.Select(isInHub => isInHub ? ObserveRoomInCollege() : Observable.Return(true)).Switch()
            .CombineLatest(new RewardSequenceFinishedCondition().ObserveConditionsMet(), static (hasRoom, isFree) => hasRoom && isFree)
            .DistinctUntilChanged();

    private Observable<bool> ObserveRoomInCollege() => CalmCourtyardCondition.ObserveShown().CombineLatest(
        CalmCourtyardCondition.ObserveShown(orAtRealms: true), _levelEntryService.ObserveDungeonPreviewVisible(),
        static (isInCourtyard, isUncovered, isSettingOut) => isInCourtyard || (isUncovered && isSettingOut));

    protected override void OnDestroyed()
    {
        ThreadingUtils.Stop(ref _line);
        TakeHudAway(isSpoken: false);
    }

    protected override void OnModelChanged()
    {
        if (Model == null && _isLeftToBeRead) return;
        var token = ThreadingUtils.Restart(ref _line);
        TakeHudAway(isSpoken: Model != null);
        _audioSource.Stop();
        float seen = (float)(GameTime.RealSeconds - _begunAt);
        _isLeftToBeRead = Model == null && _hasRoom && !IsFight && seen < ReadingTime.Gist * _readingTime;
        if (_isLeftToBeRead)
        {
            LeaveToBeRead(ReadingTime.Gist * _readingTime - seen, token).Detach(); // no longer: it lies over what comes next
            return;
        }
        if (!ShowOrHide())
        {
            if (_isClicked) GameUi.Current.RestPointer(ClicksOn);
            _isClicked = false;
            _lastOfParty = _lastOfOthers = null;
            return;
        }
        var model = Model;
        _isClicked = false;
        _begunAt = GameTime.RealSeconds;
        _readingTime = model.LetsGoOn ? ReadingTime.Of(model.SpeakerDialogue) : 0;
        ShowSpeaker(model);
        ShowPicture(_picture, model.Picture);
        ShowMore(model.MoreDialogue);
        _speakerDialogueText.SetText(model.SpeakerDialogue);
        if (_isSmall && IsFight) _speakerDialogueText.SkipAnimation(); // a press may answer it at once
        model.SpeakerAudio?.SetupSourceAndPlay(_audioSource);
        float delay = model.AutoSkip ? MathF.Min(model.FirstDialogue ? _delayFirst : _delay, ReadingTime.Of(model.SpeakerDialogue) + Pause) : 0;
        _countdownText.Object.Active = delay > 0;
        if (delay > 0) CountDown(delay, token).Detach();
        if (_autoPlayEnabled) ContinueNextFrame(token).Detach();
    }

    /// <summary>Nobody can press anything during a talk, but its lines speak of what stands in the room.</summary>
    private void TakeHudAway(bool isSpoken)
    {
        if (!_isSmall) _uiService.TakeHudAway(isSpoken);
    }

    private void GoOn(DialogueScreenModel model)
    {
        (_readingTime, _isClicked) = (0, true);
        model.OnContinuePressed?.Invoke();
    }

    /// <summary>Whoever goes on before the line can have been read can read it on the way.</summary>
    private async Task LeaveToBeRead(float seconds, CancellationToken token)
    {
        _speakerDialogueText.SkipAnimation();
        ShowMore(false);
        await Wait.RealSeconds(seconds, token);
        StopReading();
    }

    private void StopReading()
    {
        (_isLeftToBeRead, _readingTime) = (false, 0);
        OnModelChanged();
    }

    private static void ShowPicture(Image? picture, Sprite? sprite)
    {
        if (picture == null) return;
        picture.Sprite = sprite;
        picture.Object.Active = sprite != null;
    }

    private void ShowSpeaker(DialogueScreenModel model)
    {
        ShowPicture(_partySpeakerImage, model.PartyDialogue ? model.SpeakerSprite : null);
        ShowPicture(_enemySpeakerImage, model.PartyDialogue ? null : model.SpeakerSprite);
        ShowPicture(_partyListenerImage, model.PartyDialogue ? null : _lastOfParty);
        ShowPicture(_enemyListenerImage, model.PartyDialogue ? _lastOfOthers : null);
        if (model.PartyDialogue) _lastOfParty = model.SpeakerSprite;
        else _lastOfOthers = model.SpeakerSprite;
        _speakerNameText.Text = model.SpeakerName ?? "";
        _nameTape.Object.Active = !string.IsNullOrEmpty(model.SpeakerName);
        float side = model.PartyDialogue || _isSmall ? 0 : 1;
        _nameTape.AnchorMin = _nameTape.AnchorMax = _nameTape.AnchorMin with { X = side };
        _nameTape.Pivot = _nameTape.Pivot with { X = side };
        _nameTape.AnchoredPosition = _nameTape.AnchoredPosition with { X = MathF.CopySign(_nameTape.AnchoredPosition.X, 0.5f - side) };
    }

    private void ShowMore(bool more)
    {
        _moreDialogueIcon.Object.Active = more;
        if (!more) _moreDialogueIcon.Stop();
        else if (!_moreDialogueIcon.Playing) _moreDialogueIcon.Play();
    }

    private async Task CountDown(float seconds, CancellationToken token)
    {
        for (float left = seconds, shown = -1; left > 0; left -= GameTime.RealDelta)
        {
            if (MathF.Round(left, 1) != shown) _countdownText.Text = (shown = MathF.Round(left, 1)).ToString(_timeRemainingTextFormat);
            await Wait.NextFrame(token);
        }
        Model?.OnContinuePressed?.Invoke();
    }

    private async Task ContinueNextFrame(CancellationToken token)
    {
        await Wait.NextFrame(token);
        Model?.OnContinuePressed?.Invoke();
    }
}
