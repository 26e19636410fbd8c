/*
 * Ties the debug menu to the life of one behaviour. On creation it builds the menu, lays the
 * frame-rate display on the menu's canvas, follows the build configuration and then adds each
 * page. Every frame it passes the elapsed time to the menu, and on destruction it takes down the
 * pages before the menu they were built on.
 */
using Engine.Content;
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Build;
using Talvik.Config;
using Talvik.DebugTools.Overlay;
using Talvik.DebugTools.Pages;

namespace Talvik.DebugTools.Menu;

/// <summary>Builds the debug menu with all its pages, and keeps it from players.</summary>
public sealed class DebugMenuPanel : Behaviour
{
    [Authored(Required = true)] private DebugMenuTemplates _templates = null!;

    /// <summary>Template of the frame-rate display.</summary>
    [Authored(Required = true)] private DebugOverlayViewModel _debugOverlayViewModel = null!;

    [Inject] private IConfigService _configService = null!;

    /// <summary>
    /// Pages are added in this order, so a new page's place here decides when its button joins the
    /// root panel.
    /// </summary>
    private readonly IDebugSubmenu[] _submenus =
    [
        new DebugServerEnvironment(), new DebugCombat(), new DebugTime(), new DebugCombatUI(), new DebugParty(), new DebugCharacters(),
        new DebugPlayerData(), new DebugHub(), new DebugInventory(), new DebugPotions(), new DebugSummons(), new DebugGacha(),
        new DebugRealms(), new DebugTutorials(), new DebugAnalytics(), new DebugLogs(), new DebugPerformance(), new DebugHapticFeedback(),
        new DebugBuild(), new DebugSaves(), new DebugNotifications(), new DebugAnimatics(), new DebugQuality(), new DebugValueTrackers(),
    ];

    public DebugMenu Menu { get; private set; } = null!;

    protected override void OnCreated()
    {
        Menu = new DebugMenu(_templates);
        Menu.Init(Transform);
        // RootRectTransform reads the canvas that Init creates, so this copy has to come after
        // Init.
        var overlay = _debugOverlayViewModel.Copy(Menu.RootRectTransform.Object);
        Keep(_configService.ObserveConfig<BuildConfig>().Subscribe(config =>
        {
            // Presentation mode turns off both the corner gesture and the overlay, and leaving it
            // turns both on again.
            Menu.SetPresentationMode(config.PresentationMode);
            overlay.Object.Active = !config.PresentationMode;
        }));
        foreach (var page in _submenus) Add(page);
    }

    protected override void OnFrame() => Menu.Update(GameTime.RealDelta);

    protected override void OnDestroyed()
    {
        // Destroy also reaches a page whose CreateLayout threw, so a page must cope with being
        // only partly set up.
        foreach (var page in _submenus) page.Destroy();
        Menu.DeInit();
    }

    /// <summary>A broken page must not cost the tester the others.</summary>
    private void Add(IDebugSubmenu page)
    {
        try
        {
            // Injection comes first because a page may read its services while it builds its rows,
            // as DebugAnalytics does.
            Container.Inject(page);
            // The button and panel are made before CreateLayout runs, so a page that throws there
            // keeps its button and the rows it had added so far.
            page.CreateLayout(Menu, Menu.AddButtonAndPanel(Menu.RootPanelId, page.PanelName, this));
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }
}
