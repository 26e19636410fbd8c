/*
 * Runs the locker hall: a free locker with a countdown, and a pool of paid lockers. Models from
 * GachaService fill the names, rewards and pool in OnModelChanged, while OnFrame keeps the
 * countdown and the free button's look in step with the clock and the active tutorial. OnFrame
 * also ends the short rest during which the paid lockers take no clicks, a rest that the
 * subscription in OnStarted begins when a reward sequence ends.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Gacha;
using Talvik.Hub;
using Talvik.Screens.Widgets;
using Talvik.Time;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>The locker hall. It counts down to the free locker by itself; everything else comes with the model.</summary>
public sealed class GachaScreenViewModel : AbstractViewModel<GachaScreenModel>
{
    /// <summary>
    /// Seconds of real time.
    /// </summary>
    private const double RestAfterOpening = 1;

    [Authored(Required = true)] private Label _freeGachaName = null!;
    [Authored(Required = true)] private Image _freeGachaIcon = null!;
    [Authored(Required = true)] private Label _freeGachaRechargeTime = null!;

    /// <summary>Its images show what the free locker can give, as many things as there are images.</summary>
    [Authored(Required = true)] private SceneObject _freeGachaRewardContainer = null!;
    [Authored(Required = true)] private GachaContainerPoolViewModel _containers = null!;
    [Authored(Required = true)] private Button _freePullButton = null!;
    [Authored(Required = true)] private Button _freePreviewButton = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;
    [Authored(Required = true)] private CtaViewModel _freePullCta = null!;

    /// <summary>Takes no clicks for a moment after an opening: the summary's Continue lies over the lockers' prices.</summary>
    [Authored(Required = true)] private CanvasGroup _paidLockers = null!;

    /// <summary>The free locker's button while it recharges or a lesson runs.</summary>
    [Authored(Required = true)] private Sprite _freePullButtonTexturePrimary = null!;
    [Authored] private Colour _freePullButtonTextColourPrimary = Colour.White;

    /// <summary>The free locker's button while it calls the player.</summary>
    [Authored(Required = true)] private Sprite _freePullButtonTextureSecondary = null!;
    [Authored] private Colour _freePullButtonTextColourSecondary = Colour.White;

    [Inject] private readonly GachaService _gachaService = null!;
    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;
    [Inject] private readonly TimeService _timeService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

    private List<Image> _freeGachaRewardImages = [];
    /// <summary>
    /// The countdown state last drawn, which lets OnFrame skip frames that would change nothing. It
    /// is null until the first drawing.
    /// </summary>
    private (double Seconds, bool Calls)? _shown;
    private double _restsUntil;

    protected override void OnStarted()
    {
        OnClick(_freePullButton, model => model.FreePull);
        OnClick(_freePreviewButton, model => model.FreePreview);
        OnClick(_dismissButton, model => model.DismissClicked);
        _freeGachaRewardImages = _freeGachaRewardContainer.GetAllBelow<Image>();
        Keep(_gachaService.ObserveGachaScreenModel().Subscribe(model => Model = model));
        // An opening reported by the navigation service closes the hall through the same handler
        // as the dismiss button. There may be no model at that moment, hence the null checks.
        Keep(_frontendNavigationService.ObserveOpened().Subscribe(_ => Model?.DismissClicked?.Invoke()));
        // Reacts to the end of a sequence, not to the idle state before one. From false, false,
        // true, false only the last value passes: SkipWhile drops the leading falses, and Where
        // drops the true.
        Keep(_gachaService.ObserveRewardSequenceInProgress().SkipWhile(static opening => !opening).Where(static opening => !opening)
            .Subscribe(_ => (_restsUntil, _paidLockers.BlocksPointer) = (GameTime.RealSeconds + RestAfterOpening, false)));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;

        _freeGachaName.Text = Model.FreeGachaName;
        _freeGachaIcon.Sprite = Model.FreeGachaIcon;
        Sprite[] rewards = [.. Model.FreeGachaRewards.Distinct()]; // all heroes' tokens share one icon
        foreach (var (index, image) in _freeGachaRewardImages.Index())
        {
            // Images beyond the number of distinct rewards get null and are hidden: with 5 images
            // and 3 rewards the last two disappear. Rewards beyond the number of images are left
            // out.
            image.Sprite = rewards.ElementAtOrDefault(index);
            image.Object.Active = image.Sprite != null;
        }

        _containers.Model = Model.Containers.FindAll(static locker => locker.IsFound);
        OnFrame();
    }

    protected override void OnFrame()
    {
        if (Model == null) return;

        // Must come before the early return below, since the rest can end while the countdown's
        // state is unchanged.
        if (!_paidLockers.BlocksPointer && GameTime.RealSeconds >= _restsUntil) _paidLockers.BlocksPointer = true;
        // Rounding up keeps "Ready" back until the time has really come: 0.2 seconds left count as
        // 1. A time already past would be negative and becomes 0.
        double seconds = Math.Max(0, Math.Ceiling((Model.FreeGachaRechargeTime - _timeService.Now).TotalSeconds));
        // During a tutorial the free locker can still be opened, but it does not call for
        // attention.
        bool calls = seconds == 0 && _ftueService.ActiveTutorial == null;
        // The seconds are whole, so the texts and sprites below are written only when the second
        // or the call changes, not on each frame.
        if (_shown == (seconds, calls)) return;

        _shown = (seconds, calls);
        _freeGachaRechargeTime.Text = seconds == 0 ? "Ready" : "Available in " + TimerLabel.FormatTimeSpan(TimeSpan.FromSeconds(seconds));
        _freePullButton.Interactable = seconds == 0;
        _freePullButton.Image?.Sprite = calls ? _freePullButtonTextureSecondary : _freePullButtonTexturePrimary;
        _freePullButton.Object.GetBelow<Label>()?.Colour = calls ? _freePullButtonTextColourSecondary : _freePullButtonTextColourPrimary;
        _freePullCta.Model = new CtaModel(calls);
    }
}
