using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Challenges;
using Talvik.DailyRewards;
using Talvik.Hub;
using Talvik.Screens.Widgets;
using Talvik.Time;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Hub;

/// <summary>The top panel that all tabs share, with the ways to the daily gift and the challenges.</summary>
public sealed class FrontendScreen : Behaviour
{
    [Authored(Required = true)] private Image _topPanel = null!;

    /// <summary>The panel's colour on screens that have no override.</summary>
    [Authored] private Colour _defaultColour = Colour.White;
    [Authored] private PanelOverride[] _panelOverrides = [];
    [Authored] private Button? _dailyRewardButton;
    [Authored] private CtaViewModel? _dailyRewardCta;
    [Authored] private Button? _dailyChallengeButton;
    [Authored] private CtaViewModel? _dailyChallengeCta;

    [Inject] private readonly DailyRewardService _dailyRewardService = null!;
    [Inject] private readonly DailyChallengeService _dailyChallengeService = null!;
    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;
    [Inject] private readonly WorldSelectionService _worldSelectionService = null!;
    [Inject] private readonly TimeService _timeService = null!;

    private DateTime _nextDailyRewardAvailable = DateTime.MaxValue;

    protected override void OnStarted()
    {
        Keep(_frontendNavigationService.ObserveActiveScreen().Subscribe(screen =>
            _topPanel.Colour = Array.Find(_panelOverrides, entry => entry.Screen == screen)?.Colour ?? _defaultColour));
        if (_dailyRewardButton != null)
        {
            Keep(_dailyRewardButton.Clicked.Subscribe(_ => _dailyRewardService.ShowDailyRewardScreen()));
            Keep(_dailyRewardService.ObserveEnabled().Subscribe(enabled => _dailyRewardButton.Object.Active = enabled));
        }
        if (_dailyChallengeButton != null)
            Keep(_dailyChallengeButton.Clicked.Subscribe(_ => _dailyChallengeService.ShowDailyChallengeScreen()));
        Keep(_dailyChallengeService.ObserveChallengeCta().Subscribe(cta => _dailyChallengeCta?.Model = cta));
        Keep(_dailyRewardService.ObserveNextRewardAvailable().Subscribe(next => _nextDailyRewardAvailable = next));
        // The gift claims itself, so it waits until nothing hides it. A quest's folder opens in the first frame.
        var isSeen = Observable.EveryUpdate().WithLatestFrom(_worldSelectionService.ObserveUndisturbed(), static (_, isFree) => isFree)
            .Where(static isFree => isFree).Take(1);
        Keep(_dailyRewardService.ObserveNextRewardAvailable()
            .CombineLatest(_dailyRewardService.ObserveEnabled(), (next, enabled) => enabled && _timeService.Now > next)
            .Take(1).Where(isDue => isDue && !_dailyRewardService.DailyRewardScreenVisible).Select(_ => isSeen).Switch()
            .Subscribe(_ => _dailyRewardService.ShowDailyRewardScreen()));
    }

    /// <summary>The deadline is polled, so that the badge is also right after the computer has slept or the clock was moved.</summary>
    protected override void OnFrame()
    {
        bool isDue = _timeService.Now > _nextDailyRewardAvailable;
        if (_dailyRewardCta != null && _dailyRewardCta.Model?.Visible != isDue) _dailyRewardCta.Model = new CtaModel(isDue);
    }

    public sealed class PanelOverride
    {
        public FrontEndScreenType Screen;
        public Colour Colour;
    }
}
