using Engine.Content;
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Scenes;
using Talvik.Analytics;
using Talvik.Audio;
using Talvik.Backend;
using Talvik.Build;
using Talvik.Common.Analytics;
using Talvik.Common.Debug;
using Talvik.Config;
using Talvik.Databases;
using Talvik.Debug;
using Talvik.Files;
using Talvik.Haptics;
using Talvik.Inventory;
using Talvik.Login;
using Talvik.Notifications;
using Talvik.RemoteConfig;
using Talvik.Saves;
using Talvik.ServerEnvironment;
using Talvik.TimeManagement;
using Talvik.UI;
using Talvik.ValueTrackers;

namespace Talvik.Installers;

/// <summary>
/// Everything that lives as long as the game. Services are initialised, moved each frame, asked for their part of the save and for
/// their notifications in the order of this table; whoever adds to another's part of the save stands below it.
/// </summary>
public sealed class ProjectInstaller : Asset, IInstaller
{
    /// <summary>Testers are shown messages from this level on.</summary>
    [Authored] private LogKind _minErrorLogLevel = LogKind.Error;

    /// <summary>How many messages wait for a tester at most.</summary>
    [Authored] private int _maxErrorLogs = 100;

    [Authored] private ErrorReportConfig _errorReportConfig = new();
    [Authored] private AnalyticsConfig _analyticsConfig = new();

    /// <summary>Charges abilities that need it.</summary>
    [Authored] private InventoryItemDefinition _abilityChargeItem = new();

    /// <summary>Buys what other money cannot.</summary>
    [Authored] private InventoryItemDefinition _hardCurrencyItem = new();
    [Authored] private DefaultConfig _defaultConfig = new();
    [Authored] private VibrationDefinition _abilityVibrationDefinition = new();
    [Authored] private AudioDefinition _defaultFootstepSound = new();
    [Authored] private StaticInventoryContents _initialInventory = new();
    [Authored] private InventoryItemDatabase _inventoryItemDatabase = new();
    [Authored] private ElementalTypeDatabase _elementalTypeDatabase = new();
    [Authored] private WorldDefinitionDatabase _worldDefinitionDatabase = new();
    [Authored] private RarityDatabase _rarityDatabase = new();
    [Authored] private PotionRecipeDatabase _potionRecipeDatabase = new();
    [Authored] private RewardIconAssets _rewardIconAssets = new();

    /// <summary>A template, of which the game gets a copy.</summary>
    [Authored] private AudioService? _audioService;

    /// <summary>While a bar of tokens or experience fills.</summary>
    [Authored] private AudioDefinition _fillSfx = new();
    [Authored] private VibrationDefinition _defaultVibrationDefinition = new();

    /// <summary>A line that only names something keeps its place until it is built.</summary>
    public void Install(Bindings bind)
    {
        var json = new JSONService();
        var files = new LocalFileHandler(json);
        var settings = new PlayerSettings(files);
        var backend = new BackendClient(settings);
        var remoteConfig = new RemoteConfigProvider(backend, json);

        bind.Value(settings);
        bind.Value(backend);
        bind.Single<Device>();

        bind.Single<LogReporter>().AtOnce();
        bind.Single<ErrorService>().With(_minErrorLogLevel, _maxErrorLogs, _errorReportConfig).AtOnce();
        bind.Single<AnalyticsService>().With(_analyticsConfig);
        bind.Single<AnalyticsParameterCache>();
        bind.Single<TrackingConsent>();
        // AnalyticsGameService
        bind.Single<AnalyticsEventService>();
        bind.Single<AnalyticsSender>();
        // GameContextService
        // SceneLoaderService
        // QuestService
        // BootService
        bind.Single<ServerEnvironmentService>().And<IInitializable>().And<IDisposable>();
        // AssetDeliveryService: IDisposable
        bind.Single<AndroidLoginProvider>().Only<ILoginProvider>();
        bind.Value(json);
        bind.Value(files);
        bind.Value<IRemoteConfigProvider>(remoteConfig);
        bind.Single<SaveService>();
        bind.Value(_abilityChargeItem, "abilityCharge");
        bind.Value(_hardCurrencyItem, "hardCurrency");
        // EntityTag "focustarget"
        // EntityTag "narrator"
        // EntityTag "boss"
        // EntityTag "stationary"
        // BaseStats "enemyTemplate"
        // CharacterConfigDB
        // Material "outline"
        // Material "showtimehighlight"
        // Material "deathFade"
        // DamageDisplayConfig
        // StatusEffectDatabase
        // string[] "abilityKeys"
        // string[] "potionAbilityKeys"
        // string "summonActionKey"
        bind.Value(_abilityVibrationDefinition, "abilityVibration");
        bind.Value(_defaultFootstepSound, "footstep");
        bind.Value(_fillSfx, "fillSfx");
        // TutorialsDatabase
        // RoutineRunner
        // CameraService: IInitializable, ITickable
        bind.Single<ConfigService>().Only<IConfigService>().With(_defaultConfig);
        bind.Single<InventoryService>().And<ISaveHandler>().With(_initialInventory);
        // CharacterService: IInitializable, ISaveHandler
        // SkillTreeService: ISaveHandler
        // SquadService: ISaveHandler
        // IPartyService: IDisposable
        // IPlayerService: ISaveHandler, INotificationProvider, IDisposable
        // CombatService: IInitializable, IDisposable
        bind.Single<TimeService>().And<ISaveHandler>().And<IInitializable>().And<IDisposable>();
        // PauseService
        // ChestService: IDisposable
        // SummonService: ISaveHandler
        bind.Value(_elementalTypeDatabase);
        bind.Single<HapticFeedbackService>().And<IDisposable>().With(_defaultVibrationDefinition);
        // UIService
        // TweenParameters "itemCounter"
        // CharacterDifficultyTierConfig
        // FormationPriorityConfig
        // EncounterService
        // EncounterLoaderService: IInitializable, IDisposable
        // WorldService: ISaveHandler, IDisposable
        // DungeonThemeService: ISaveHandler
        // CutsceneService
        // NavMeshService
        // StatusEffect "stunnedStatusEffect"
        // UITestDataAssets
        // CharacterRoleVisuals
        // BarkService
        // DialogueService: IDisposable
        // FtueService: ITickable, ISaveHandler, IDisposable, at once
        // TooltipService: IDisposable
        if (_audioService != null) bind.Made(services => _audioService.Copy(CreateHome(services), services)).AtOnce();
        // AbilityVFXService
        bind.Single<NotificationsService>().And<IDisposable>().With(new DefaultNotificationsHandler()).AtOnce();
        // FrontendNavigationService: IDisposable
        // CraftingService
        // GachaService: ISaveHandler, INotificationProvider
        // SettingsService: ISaveHandler, IDisposable
        // CollectionService
        // DungeonRoomDatabase
        // StatusEffectComboDatabase
        // string "dungeonScene"
        // RewardService: IDisposable
        // Colour "noElement"
        // PotionsService: ISaveHandler, IDisposable
        bind.Value(_rarityDatabase);
        bind.Value(_inventoryItemDatabase);
        // int "3DRenderLayer"
        bind.Value(_potionRecipeDatabase);
        bind.Value(_rewardIconAssets);
        // PotionCraftingService: IInitializable, ISaveHandler, INotificationProvider
        // InventoryItemQuantity "skillTreeResetCost"
        // LootTableDefinition.RewardFallback
        // HubService: ISaveHandler
        // FeatureUnlockAssets
        // IAllegianceService
        // RenderingService
        // EncounterAssetConfig
        // NavigationService
        // LevelEntryService
        // SummonSelectionService
        // PotionSelectionService
        // SquadSelectionService
        // WorldSelectionService
        // DungeonService: ITickable, ISaveHandler, IDisposable
        bind.Value(_worldDefinitionDatabase.Instantiate(remoteConfig));
        // AnimaticService
        // AnimaticConfigDatabase
        // int "numFakeCharacters"
        // List<Sprite> "fakeCharacterIcons"
        // ShopDefinition: IDisposable
        // ShopService: IInitializable, IDisposable
        bind.Made(_ => BuildInfo.FindInstance());
        // EncounterPortalVFX
        // RealmQuestHelperService: IInitializable, IDisposable
        // HintService
        // TowerTrialsService: IInitializable, IDisposable
        // string "towerTrialScene"
        // TowerTrialsDefinition
        // EncounterEventDatabase
        // CharacterSortFilterService: ISaveHandler
        // QualityService: IInitializable, IDisposable
        // DailyRewardConfig
        // DailyRewardService: ISaveHandler, IDisposable
        bind.Single<ValueTrackerService>();
        // DailyChallengeConfig
        // WeeklyChallengeConfig
        // DailyChallengeDatabase
        // DailyChallengeService: IInitializable, ISaveHandler, INotificationProvider, IDisposable
    }

    /// <summary>For services that are objects of a scene, and stay while places come and go.</summary>
    private static SceneObject CreateHome(Container services) =>
        new("services", GameLoop.Current.Scenes.CreateLasting("services", services.CreateChild()));
}
