using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Challenges;
using Talvik.Collection;
using Talvik.Common.Streams;
using Talvik.Hub;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Hub;

/// <summary>A tab at the lower edge, which leads to one of the screens between runs.</summary>
public sealed class FrontendTabViewModel : AbstractViewModel<FrontendTabModel>
{
    [Authored] private FrontEndScreenType _screen;

    /// <summary>Shown while the tab's screen is open.</summary>
    [Authored(Required = true)] private SceneObject _activeOverlay = null!;

    /// <summary>Shown while the player's level is too low.</summary>
    [Authored(Required = true)] private SceneObject _lockedOverlay = null!;
    [Authored(Required = true)] private Label _unlockLevel = null!;
    [Authored] private CtaViewModel? _cta;
    [Authored(Required = true)] private Button _button = null!;

    [Inject] private readonly FrontendNavigationService _frontEndNavService = null!;
    [Inject] private readonly CollectionService _collectionService = null!;
    [Inject] private readonly DailyChallengeService _dailyChallengeService = null!;

    public Button Button => _button;

    /// <summary>One badge for many: visible if any is, with the sum of the counts that can be seen.</summary>
    public static CtaModel Combine(CtaModel[] badges)
    {
        var visible = Array.FindAll(badges, static badge => badge.Visible);
        bool counts = Array.Exists(visible, static badge => badge.Count != null);
        return new CtaModel(visible.Length > 0) { Count = counts ? visible.Sum(static badge => badge.Count) : null };
    }

    protected override void OnStarted()
    {
        OnClick(_button, model => model.OnClicked);
        Keep(_frontEndNavService.ObserveTabModel(_screen).Subscribe(model => Model = model));
        _frontEndNavService.RegisterTab(this, _screen);
        Keep(ObserveBadge().CombineLatest(_frontEndNavService.ObserveTabModel(_screen),
                static (cta, tab) => tab.Active ? new CtaModel() : cta) // whoever is there already sees what waits
            .Subscribe(cta => _cta?.Model = cta));
    }

    protected override void OnDestroyed()
    {
        if (_frontEndNavService.TabViewModel(_screen) == this) _frontEndNavService.UnregisterTab(_screen);
    }

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _activeOverlay.Active = model.Active;
        _lockedOverlay.Active = model.Locked;
        _unlockLevel.Text = $"Unlocks at level {model.UnlockLevel + 1}";
        _button.Enabled = !model.Locked;
        _button.Image?.Enabled = !model.Active; // its frame under the pointer would show behind the overlay
    }

    private Observable<CtaModel> ObserveBadge() => _screen switch
    {
        FrontEndScreenType.Hub =>
            GameLoop.Current.Scenes.FindAll<HubInteraction>().Select(static building => building.ObserveCta())
                .CombineLatestList().Select(Combine),
        FrontEndScreenType.DailyChallenge => _dailyChallengeService.ObserveChallengeCta(),
        FrontEndScreenType.Collection => _collectionService.ObserveCharacterCta(),
        _ => Observable.Return(new CtaModel()),
    };
}
