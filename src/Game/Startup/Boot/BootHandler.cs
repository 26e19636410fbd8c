using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Config;
using Talvik.Delivery;
using Talvik.Hints;
using Talvik.Run;
using Talvik.Scenes;
using Talvik.Screens.Menus;
using Talvik.Tutorials;

namespace Talvik.Boot;

/// <summary>Leads from the title to the courtyard, or offers another attempt where something goes wrong.</summary>
public sealed class BootHandler : Behaviour
{
    private const float RestBeforeHub = 0.25f;

    [Authored(Required = true, Names = NameKind.Scene)] private string _hubScene = "";

    /// <summary>The courtyard opens when this lesson is completed; until then lessons lead the player elsewhere.</summary>
    [Authored(Required = true)] private TutorialDefinition _hubUnlockedAfter = null!;

    /// <summary>The content that has to be downloaded before anything can be played.</summary>
    [Authored(Required = true)] private ContentReference _contentPreload;
    [Authored(Required = true)] private AssetDownloadScreenViewModel _assetDownloadScreen = null!;

    /// <summary>Seconds that each hint is shown.</summary>
    [Authored] private float _hintDuration = 4;

    /// <summary>Seconds that the whole download may take.</summary>
    [Authored] private float _assetDownloadTimeout = 60;

    [Inject] private readonly AssetDeliveryService _assetDeliveryService = null!;
    [Inject] private readonly ContentCatalogue _catalogue = null!;
    [Inject] private readonly BootService _bootService = null!;
    [Inject] private readonly FtueService _ftueService = null!;
    [Inject] private readonly HintService _hintService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly SceneLoaderService _sceneLoaderService = null!;
    [Inject] private readonly DungeonService _dungeonService = null!;

    private ShownDownload _download = null!;

    protected override void OnStarted()
    {
        _download = new ShownDownload(_catalogue, _hintService, _assetDownloadScreen, _hintDuration, _assetDownloadTimeout);
        _download.ShowWaiting();
        _bootService.InitialiseGame();
        Keep(_bootService.RetryRequired.Subscribe(_ => _download.ShowRetry("No network connection", Retry)));
        Keep(_bootService.ObserveInitialised.Where(static initialised => initialised)
            .SelectMany(_ => _assetDeliveryService.ObserveDeliveryInitialised.Where(static initialised => initialised).Take(1))
            .Subscribe(_ => DownloadAssets().Detach()));
    }

    private async Task DownloadAssets()
    {
        double started = GameTime.RealSeconds;
        if (await _download.Fetch(_contentPreload, Retry) is not { } phase) return;
        _ftueService.SetAssetsInitialised(true);
        _bootService.SendTiming(phase, started);
        _dungeonService.CurrentDungeon?.EnsureGeneratedLevel(); // while there is time: the first page that asks for it would stand still
        double hubStarted = GameTime.RealSeconds;
        Keep(ObserveHubUnlocked().Delay(TimeSpan.FromSeconds(RestBeforeHub)).Where(static unlocked => unlocked).Take(1).Subscribe(_ =>
            _sceneLoaderService.ChangeGameEnvironmentScene(_hubScene, persistState: true, null,
                () => _bootService.SendTiming("loadHub", hubStarted))));
    }

    /// <summary>With lessons switched off the courtyard is unlocked at once.</summary>
    private Observable<bool> ObserveHubUnlocked() =>
        _ftueService.ObserveCompletedTutorials().CombineLatest(_configService.ObserveConfig<TutorialConfig>(),
            (completed, config) => !config.TutorialsEnabled || completed.Contains(_hubUnlockedAfter.Id));

    /// <summary>Only what has failed is tried again.</summary>
    private void Retry()
    {
        _download.ShowWaiting();
        if (_bootService.Initialised) DownloadAssets().Detach();
        else _bootService.InitialiseGame();
    }
}
