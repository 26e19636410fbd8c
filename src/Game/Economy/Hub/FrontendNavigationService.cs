/*
 * Holds the open screen as one observable value, which the first configuration, a tab click or an
 * outside caller changes through OpenScreen. ObserveTabModel joins that value with the
 * configuration and the player's level into what a tab shows, and hands the tab ClickTab as its
 * action. Apart from this, a dictionary maps screens to the behaviours of their tabs, and an event
 * tells when an entry is set or removed.
 */
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Streams;
using Talvik.Config;
using Talvik.Player;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Hub;

/// <summary>Knows which of the screens between runs is open, and the tabs that lead to them.</summary>
public sealed class FrontendNavigationService : IDisposable
{
    private readonly CurrentValue<FrontEndScreenType> _activeScreen = new(FrontEndScreenType.None);

    /// <summary>The tabs' view models, for lessons that point at one.</summary>
    private readonly Dictionary<FrontEndScreenType, Behaviour> _frontendTabs = [];
    private readonly Event<FrontEndScreenType> _tabChanged = new();
    private readonly CompositeDisposable _disposables = [];
    private readonly IConfigService _configService;
    private bool _shopEnabled = true;

    [Inject] private readonly IPlayerService _playerService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

    public FrontendNavigationService(IConfigService configService)
    {
        _configService = configService;
        // Take(1) ends the subscription after the first configuration, so a later one does not
        // pull the player back to the initial screen.
        _disposables.Add(configService.ObserveConfig<FrontendConfig>().Take(1).Subscribe(config => OpenScreen(config.InitialScreen)));
    }

    public FrontEndScreenType ActiveScreen => _activeScreen.Value;

    public Observable<FrontEndScreenType> ObserveActiveScreen() => _activeScreen;

    /// <summary>Tells of each screen that is opened, also if it was open. Pages that lie over the screens close then.</summary>
    public Observable<FrontEndScreenType> ObserveOpened() => _activeScreen.Skip(1);

    public void OpenScreen(FrontEndScreenType screen) => _activeScreen.Value = screen;

    public void SetShopEnabled(bool enabled) => _shopEnabled = enabled;

    public void RegisterTab(Behaviour tab, FrontEndScreenType screen)
    {
        _frontendTabs[screen] = tab;
        // Published after the dictionary is changed, so that a listener who asks TabViewModel in
        // response finds the new tab.
        _tabChanged.Publish(screen);
    }

    public void UnregisterTab(FrontEndScreenType screen)
    {
        _frontendTabs.Remove(screen);
        _tabChanged.Publish(screen);
    }

    public Behaviour? TabViewModel(FrontEndScreenType screen) => _frontendTabs.GetValueOrDefault(screen);

    public Observable<Behaviour?> ObserveTabViewModel(FrontEndScreenType screen) =>
        _tabChanged.Follow(screen, TabViewModel);

    public Observable<FrontendTabModel> ObserveTabModel(FrontEndScreenType screen)
    {
        Action click = () => ClickTab(screen);
        var configs = _configService.ObserveConfig<FrontendConfig>();
        return _activeScreen.CombineLatest(configs, _playerService.ObservePlayerLevel(), (active, config, level) =>
        {
            // Without a condition for the screen, Array.Find returns a default struct, so the
            // needed level is 0 and the tab is not locked at level 0 or above. With a needed level
            // of 4, a player at 3 sees it locked and at 4 open.
            int needed = Array.Find(config.ScreenUnlockConditions ?? [], condition => condition.Screen == screen).PlayerLevel;
            return new FrontendTabModel { Active = active == screen, Locked = level < needed, UnlockLevel = needed, OnClicked = click };
        });
    }

    public void Dispose() => _disposables.Clear();

    private void ClickTab(FrontEndScreenType screen)
    {
        if (screen == FrontEndScreenType.DailyChallenge) return; // the button of the top panel opens the challenges
        if (screen == FrontEndScreenType.Shop && !_shopEnabled) _ftueService.ShowEndGamePopup();
        else OpenScreen(screen);
    }
}
