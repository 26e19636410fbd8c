using System.Globalization;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Streams;
using Talvik.Common.Tween;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Haptics;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The choice of doors: a card for each path, a hero's comment, and the countdown of auto-play.</summary>
public sealed class NavigationScreenViewModel : AbstractViewModel<NavigationScreenModel>
{
    [Authored(Required = true)] private Label _navigationText = null!, _partySpeakerName = null!;
    [Authored(Required = true)] private Image _partySpeakerImage = null!;
    [Authored(Required = true)] private NavigationButtonPoolViewModel _buttonPool = null!;
    [Authored(Required = true)] private SceneObject _countdownLayout = null!;
    [Authored(Required = true)] private Image _countdownProgress = null!;
    [Authored(Required = true)] private Label _countdownText = null!;

    /// <summary>How long auto-play waits before it chooses.</summary>
    [Authored] private TweenParameters _countdownTween = new();

    /// <summary>What the hero says about a path that the player has never taken, unless its theme has a remark of its own.</summary>
    [Authored] private string _newThemeText = "";

    /// <summary>What the hero says about {0}, who is badly hurt, while a fight waits.</summary>
    [Authored] private string _hurtText = "";

    /// <summary>What the hero says about each type of room.</summary>
    [Authored] private string _combatRoomText = "", _narrativeRoomText = "", _healingRoomText = "";
    [Authored] private string _treasureRoomText = "", _minibossRoomText = "", _bossRoomText = "";

    /// <summary>What the hero says about a locked room; {0} is the realm level that opens it.</summary>
    [Authored] private string _levelLockedText = "", _lockedText = "";

    /// <summary>What the hero says when no door has a room behind it.</summary>
    [Authored] private string _exitText = "";

    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly HapticFeedbackService _hapticFeedbackService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    private CancellationTokenSource? _countdownCancelToken;

    protected override void OnStarted()
    {
        Model = null;
        Keep(_navigationService.ObserveNavigationScreenModel()
            .CombineLatest(_partyService.ObservePlayerCharactersDead, static (model, areDead) => areDead ? null : model)
            .Subscribe(model => Model = model));
    }

    protected override void OnDestroyed() => ThreadingUtils.Stop(ref _countdownCancelToken);

    protected override void OnModelChanged()
    {
        ThreadingUtils.Stop(ref _countdownCancelToken);
        if (!ShowOrHide()) return;
        _hapticFeedbackService.DefaultVibrate();
        (_partySpeakerImage.Sprite, _partySpeakerName.Text) = (Model.CharacterSprite, Model.CharacterName);
        _navigationText.Text = string.Format(CultureInfo.InvariantCulture, _valueTrackerService.NextLine(Comment(Model)), Model.HurtName);
        _buttonPool.Model = Model.NavigationButtons;
        _countdownLayout.Active = Model.UseCountdown;
        if (Model.UseCountdown) CountDown(ThreadingUtils.Restart(ref _countdownCancelToken)).Detach();
    }

    private string Comment(NavigationScreenModel model) => model switch
    {
        { NavigationTextOverride: { Length: > 0 } text } => text,
        { NextRoomLocked: true, NextRoomUnlockLevel: { } level } =>
            string.Format(CultureInfo.InvariantCulture, _levelLockedText, level + 1),
        { NextRoomLocked: true } => _lockedText,
        { HurtName: not null } => _hurtText,
        { NewTheme: true, NewThemeRemark: { Length: > 0 } remark } => remark,
        { NewTheme: true } => _newThemeText,
        { NextRoomType: EncounterType.Treasure } => _treasureRoomText,
        { NextRoomType: EncounterType.Boss } => _bossRoomText,
        { NextRoomType: EncounterType.MiniBoss } => _minibossRoomText,
        { NextRoomType: EncounterType.Healing } => _healingRoomText,
        { NextRoomType: EncounterType.Narrative } => _narrativeRoomText,
        { NextRoomType: not null } => _combatRoomText,
        _ => _exitText,
    };

    private async Task CountDown(CancellationToken token)
    {
        int shownSeconds = 0;
        await TweenUtils.TweenTask(_countdownTween, 1, 0, left =>
        {
            _countdownProgress.FillAmount = left;
            int seconds = Math.Max(1, (int)MathF.Ceiling(left * _countdownTween.Duration));
            if (seconds != shownSeconds) _countdownText.Text = $"Auto in {shownSeconds = seconds}";
        }, cancellationToken: token);
        if (!token.IsCancellationRequested) Model?.CountdownCompleted?.Invoke();
    }
}
