using Engine.Content;
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Scenes;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Allegiance;
using Talvik.Analytics;
using Talvik.Animatics;
using Talvik.Audio;
using Talvik.Backend;
using Talvik.Barks;
using Talvik.Boot;
using Talvik.Build;
using Talvik.Challenges;
using Talvik.Chests;
using Talvik.Collection;
using Talvik.Common.Services;
using Talvik.Common.Tween;
using Talvik.Config;
using Talvik.Counters;
using Talvik.Crafting;
using Talvik.Cutscenes;
using Talvik.DailyRewards;
using Talvik.DebugTools.Errors;
using Talvik.Delivery;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Files;
using Talvik.Gacha;
using Talvik.GameContexts;
using Talvik.Generation;
using Talvik.Haptics;
using Talvik.Hints;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Logging;
using Talvik.Login;
using Talvik.Loot;
using Talvik.Navigation;
using Talvik.Notifications;
using Talvik.Parties;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Presentation.Cameras;
using Talvik.Presentation.Entities;
using Talvik.Quality;
using Talvik.Quests;
using Talvik.RemoteConfig;
using Talvik.Reports;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Saves;
using Talvik.Scenes;
using Talvik.Settings;
using Talvik.Shop;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Stats;
using Talvik.StatusEffects;
using Talvik.Store;
using Talvik.Summons;
using Talvik.Time;
using Talvik.Tooltips;
using Talvik.TowerTrials;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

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

    /// <summary>Scene shown while one environment scene replaces another.</summary>
    [Authored(Required = true, Names = NameKind.Scene)] private string _loadingScene = "";

    /// <summary>The scene in which the player is between runs.</summary>
    [Authored(Required = true, Names = NameKind.Scene)] private string _hubSceneName = "";

    /// <summary>The item that charges abilities which need one.</summary>
    [Authored] private InventoryItemDefinition _abilityChargeItem = new();

    /// <summary>The premium currency.</summary>
    [Authored] private InventoryItemDefinition _hardCurrencyItem = new();

    /// <summary>Heroes attack foes with this tag first.</summary>
    [Authored] private EntityTag _focusTargetEntityTag = new();
    [Authored] private EntityTag _narratorEntityTag = new();
    [Authored] private EntityTag _bossEntityTag = new();
    [Authored] private EntityTag _stationaryEntityTag = new();

    /// <summary>Template from which all foes are made.</summary>
    [Authored(Required = true)] private BaseStats _enemyTemplate = null!;
    [Authored] private CharacterConfigDB _characterConfigDB = new();

    /// <summary>Material that draws an outline around a figure.</summary>
    [Authored] private Material _outlineMaterial = new();

    /// <summary>Material that highlights the fighters in a showtime.</summary>
    [Authored] private Material _showTimeMaterial = new();

    /// <summary>Material that fades out a dead foe.</summary>
    [Authored] private Material _deathFadeMaterial = new();
    [Authored] private DamageDisplayConfig _damageDisplayConfig = new();

    /// <summary>The status effects that the debug menu can apply.</summary>
    [Authored] private StatusEffectDatabase _statusEffectDatabase = new();

    /// <summary>The ability keys, one for each squad slot.</summary>
    [Authored(Names = NameKind.Control)] private AbilityKeyBinding[] _abilityKeyBindings = [];
    [Authored(Names = NameKind.Control)] private AbilityKeyBinding[] _potionAbilityKeyBindings = [];
    [Authored(Names = NameKind.Control)] private AbilityKeyBinding _summonActionKeyBinding;
    [Authored] private SummonAbilitiesDatabase _summonAbilitiesDatabase = new();
    [Authored] private List<SummonAbility> _initialUnlockedSummon = [];
    [Authored] private SummonAbility? _initialPlayerSummon;
    [Authored] private StatusEffectComboDatabase _statusEffectComboDatabase = new();
    [Authored] private VibrationDefinition _abilityVibrationDefinition = new();
    [Authored] private AudioDefinition _defaultFootstepSound = new();

    /// <summary>Sound of a token or experience bar that fills.</summary>
    [Authored] private AudioDefinition _fillSfx = new();
    [Authored] private TutorialsDatabase _tutorialsDatabase = new();
    [Authored] private DefaultConfig _defaultConfig = new();
    [Authored] private StaticInventoryContents _initialInventory = new();

    /// <summary>The heroes that a new player owns, and their first squad.</summary>
    [Authored] private List<CharacterConfig> _initialUnlockedCharacters = [];
    [Authored] private List<CharacterConfig> _initialPlayerPartyMembers = [];
    [Authored] private PlayerLevelConfig _playerLevelConfig = new();
    [Authored] private ElementalTypeDatabase _elementalTypeDatabase = new();
    [Authored] private VibrationDefinition _defaultVibrationDefinition = new();

    /// <summary>Vibration for each item that flies into the bag, and the seconds between those of items that arrive together.</summary>
    [Authored] private VibrationDefinition _lootVibrationDefinition = new();
    [Authored] private float _lootVibrationDelay = 0.3f;
    [Authored] private EncounterAssetConfig _encounterAssetConfig = new();

    /// <summary>Template of the portal through which a party enters its first room and leaves its last.</summary>
    [Authored(Required = true)] private EncounterPortalVFX _encounterPortalTemplate = null!;

    /// <summary>Timing of the fade from clear to black.</summary>
    [Authored] private TweenParameters _fadeToBlackTween = new();
    [Authored] private CharacterDifficultyTierConfig _characterDifficultyTierConfig = new();
    [Authored] private FightCosts _fightCosts = new();
    [Authored] private DangerConfig _dangerConfig = new();
    [Authored] private StatusEffect _stunnedStatusEffect = new();

    /// <summary>What a foe gets whose great blow is stopped.</summary>
    [Authored] private StatusEffectConfig _offGuard = new();
    [Authored] private CharacterRoleVisuals _characterRoleVisuals = new();

    /// <summary>Template of the audio service, of which the game makes one copy.</summary>
    [Authored] private AudioService? _audioService;

    /// <summary>How a showtime can look. The first one is in force.</summary>
    [Authored] private AbilityVFXSettings[] _abilityVFXSettings = [];

    /// <summary>Privacy policy and terms: web addresses, or pages in the content folder.</summary>
    [Authored] private string _privacyUrl = "";
    [Authored] private string _termsUrl = "";

    /// <summary>The intro, which the settings screen can replay.</summary>
    [Authored] private AnimaticConfig? _introAnimatic;
    [Authored] private AnimaticConfigDatabase _animaticConfigDatabase = new();
    [Authored] private RealmQuestHelperDatabase _realmQuestHelperDatabase = new();

    /// <summary>Colour of fighters that have no clique.</summary>
    [Authored] private Colour _noElementColour = new(0.5f, 0.5f, 0.5f);
    [Authored(Required = true, Names = NameKind.Scene)] private string _towerTrialSceneName = "";
    [Authored] private TowerTrialsDefinition _towerTrialDefinition = new();
    [Authored] private DailyRewardConfig _dailyRewardConfig = new();
    [Authored] private DailyChallengeConfig _dailyChallengeConfig = new();
    [Authored] private WeeklyChallengeConfig _weeklyChallengeConfig = new();
    [Authored] private DailyChallengeDatabase _dailyChallengeDatabase = new();
    [Authored] private RarityDatabase _rarityDatabase = new();
    [Authored] private InventoryItemDatabase _inventoryItemDatabase = new();
    [Authored] private PotionRecipeDatabase _potionRecipeDatabase = new();

    /// <summary>The recipes that a new player knows.</summary>
    [Authored] private List<PotionRecipe> _initialUnlockedPotionRecipes = [];
    [Authored] private ShopDefinition _frontendShopDefinition = new();
    [Authored] private RewardIconAssets _rewardIconAssets = new();

    /// <summary>What loot tables give when nothing of a kind is left to win.</summary>
    [Authored] private LootTableDefinition.RewardFallback _lootTableRewardFallback;

    /// <summary>How the number of an item counter rolls to its new value.</summary>
    [Authored] private TweenParameters _itemCounterTween = new();
    [Authored] private FeatureUnlockAssets _featureUnlockAssets = new();

    /// <summary>What it costs to reset a hero's skill tree.</summary>
    [Authored] private InventoryItemQuantity _skillTreeResetCost;

    /// <summary>Cards in the album for heroes who are still to come, and the shapes that they show in turn.</summary>
    [Authored] private int _numFakeCharacters;
    [Authored] private List<Sprite> _fakeCharacterIcons = [];
    [Authored] private AllegianceGroupDatabase _allegianceGroupDB = new();
    [Authored] private WorldDefinitionDatabase _worldDefinitionDatabase = new();
    [Authored] private DungeonRoomDatabase _dungeonRoomDatabase = new();
    [Authored] private EncounterEventDatabase _encounterEventDatabase = new();

    /// <summary>The scene in which runs are played.</summary>
    [Authored(Required = true, Names = NameKind.Scene)] private string _dungeonSceneName = "";
    [Authored] private GameHintDatabase _hintsDatabase = new();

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
        bind.Single<ContentCatalogue>();

        bind.Single<LogReporter>().AtOnce();
        bind.Single<ErrorService>().With(_minErrorLogLevel, _maxErrorLogs, _errorReportConfig).AtOnce();
        bind.Single<AnalyticsService>().With(_analyticsConfig);
        bind.Single<AnalyticsParameterCache>();
        bind.Single<TrackingConsent>();
        bind.Single<AnalyticsGameService>();
        bind.Single<AnalyticsEventService>();
        bind.Single<AnalyticsSender>();
        bind.Single<GameContextService>();
        bind.Single<SceneLoaderService>().With(_loadingScene, _hubSceneName);
        bind.Single<QuestService>();
        bind.Single<BootService>();
        bind.Single<ServerEnvironmentService>();
        bind.Single<AssetDeliveryService>();
        bind.Single<AndroidLoginProvider>();
        bind.Value(json);
        bind.Value(files);
        bind.Value<IRemoteConfigProvider>(remoteConfig);
        bind.Single<SaveService>();
        bind.Value(_abilityChargeItem, "abilityCharge");
        bind.Value(_hardCurrencyItem, "hardCurrency");
        bind.Value(_focusTargetEntityTag, "focustarget");
        bind.Value(_narratorEntityTag, "narrator");
        bind.Value(_bossEntityTag, "boss");
        bind.Value(_stationaryEntityTag, "stationary");
        bind.Value(_enemyTemplate, "enemyTemplate");
        bind.Value(_characterConfigDB);
        bind.Value(_outlineMaterial, "outline");
        bind.Value(_showTimeMaterial, "showtimehighlight");
        bind.Value(_deathFadeMaterial, "deathFade");
        bind.Value(_damageDisplayConfig);
        bind.Value(_statusEffectDatabase);
        bind.Value(ControlPaths(_abilityKeyBindings), "abilityKeys");
        bind.Value(ControlPaths(_potionAbilityKeyBindings), "potionAbilityKeys");
        bind.Value(_summonActionKeyBinding.ControlPath, "summonActionKey");
        bind.Value(_abilityVibrationDefinition, "abilityVibration");
        bind.Value(_defaultFootstepSound, "footstep");
        bind.Value(_fillSfx, "fillSfx");
        bind.Value(_tutorialsDatabase);
        bind.Made(static services => CreateHome(services).Add<RoutineRunner>());
        bind.Single<CameraService>();
        bind.Single<ConfigService>().With(_defaultConfig);
        bind.Single<InventoryService>().With(_initialInventory);
        bind.Single<CharacterService>().With(_initialUnlockedCharacters);
        bind.Single<SkillTreeService>();
        bind.Single<SquadService>().With(_initialPlayerPartyMembers);
        bind.Single<PartyService>();
        bind.Single<PlayerService>().With(_playerLevelConfig);
        bind.Single<CombatService>();
        bind.Single<DefeatService>();
        bind.Single<PracticeService>().AtOnce();
        bind.Single<BlowAnswerService>().AtOnce();
        bind.Single<FinishService>().AtOnce();
        bind.Single<CardAdviceService>();
        bind.Single<BossEntranceService>();
        bind.Single<BossFallService>().AtOnce();
        bind.Single<StormBreakService>().AtOnce();
        bind.Single<SuperchargeHaltService>().AtOnce();
        bind.Single<LastBlowService>().AtOnce();
        bind.Single<LastCardService>().AtOnce();
        bind.Single<TimeService>();
        bind.Single<PauseService>().With(_hubSceneName);
        bind.Single<ChestService>().With(_lootVibrationDefinition, _lootVibrationDelay);
        bind.Single<SummonService>().With(_summonAbilitiesDatabase, _initialUnlockedSummon, _initialPlayerSummon!);
        bind.Value(_elementalTypeDatabase);
        bind.Single<VibrationLog>();
        bind.Single<HapticFeedbackService>().With(_defaultVibrationDefinition);
        bind.Single<UIService>().With(_fadeToBlackTween);
        bind.Value(_itemCounterTween, "itemCounter");
        bind.Value(_characterDifficultyTierConfig);
        bind.Value(_fightCosts);
        bind.Value(_dangerConfig);
        bind.Single<EncounterService>();
        bind.Single<LastHeroService>().AtOnce();
        bind.Single<DebutService>().AtOnce();
        bind.Single<EncounterLoaderService>();
        bind.Single<WorldService>();
        bind.Single<DungeonThemeService>();
        bind.Single<CutsceneService>();
        bind.Single<NavMeshService>();
        bind.Value(_stunnedStatusEffect, "stunnedStatusEffect");
        bind.Value(_offGuard, "offGuard");
        bind.Value(_characterRoleVisuals);
        bind.Single<BarkService>();
        bind.Single<DialogueService>();
        bind.Single<FtueService>().AtOnce();
        bind.Single<TooltipService>();
        if (_audioService != null) bind.Made(services => _audioService.Copy(CreateHome(services), services)).AtOnce();
        bind.Single<AbilityVFXService>().With([_abilityVFXSettings]);
        bind.Single<NotificationsService>().With(new DefaultNotificationsHandler()).AtOnce();
        bind.Single<FrontendNavigationService>();
        bind.Single<CraftingService>();
        bind.Single<GachaService>();
        bind.Single<SettingsService>().With(_privacyUrl, _termsUrl, _hubSceneName, _introAnimatic!);
        bind.Single<CollectionService>();
        bind.Value(_dungeonRoomDatabase);
        bind.Value(_statusEffectComboDatabase);
        bind.Value(_dungeonSceneName, "dungeonScene");
        bind.Single<RewardService>().With(_playerLevelConfig);
        bind.Value(_noElementColour, "noElement");
        bind.Single<PotionsService>();
        bind.Value(_rarityDatabase);
        bind.Value(_inventoryItemDatabase);
        bind.Value(_potionRecipeDatabase);
        bind.Value(_rewardIconAssets);
        bind.Single<PotionCraftingService>().With(_initialUnlockedPotionRecipes);
        bind.Value(_skillTreeResetCost, "skillTreeResetCost");
        bind.Value(_lootTableRewardFallback);
        bind.Single<HubService>();
        bind.Value(_featureUnlockAssets);
        bind.Single<AllegianceService>().With(_allegianceGroupDB);
        bind.Single<RenderingService>();
        bind.Value(_encounterAssetConfig);
        bind.Single<NavigationService>();
        bind.Single<LevelEntryService>().With(_dungeonSceneName);
        bind.Single<SummonSelectionService>();
        bind.Single<PotionSelectionService>();
        bind.Single<SquadSelectionService>();
        bind.Single<WorldSelectionService>();
        bind.Single<NextStepService>();
        bind.Single<DungeonService>();
        bind.Value(_worldDefinitionDatabase.Instantiate(remoteConfig));
        bind.Single<AnimaticService>();
        bind.Value(_animaticConfigDatabase);
        bind.Value(_numFakeCharacters, "numFakeCharacters");
        bind.Value(_fakeCharacterIcons, "fakeCharacterIcons");
        bind.Made(_ => _frontendShopDefinition.Instantiate(remoteConfig));
        bind.Single<PlatformPurchaser>().With(new NoStore());
        bind.Single<ShopService>();
        bind.Made(_ => BuildInfo.FindInstance());
        bind.Value(_encounterPortalTemplate);
        bind.Single<RealmQuestHelperService>().With(_realmQuestHelperDatabase);
        bind.Single<HintService>().With(_hintsDatabase);
        bind.Single<TowerTrialsService>();
        bind.Value(_towerTrialSceneName, "towerTrialScene");
        bind.Value(_towerTrialDefinition);
        bind.Value(_encounterEventDatabase);
        bind.Single<CharacterSortFilterService>();
        bind.Single<PerformanceMeasurement>();
        bind.Single<QualityService>();
        bind.Value(_dailyRewardConfig);
        bind.Single<DailyRewardService>();
        bind.Single<ValueTrackerService>();
        bind.Value(_dailyChallengeConfig);
        bind.Value(_weeklyChallengeConfig);
        bind.Value(_dailyChallengeDatabase);
        bind.Single<DailyChallengeService>();
    }

    private static string[] ControlPaths(AbilityKeyBinding[] keys) => Array.ConvertAll(keys, static key => key.ControlPath);

    /// <summary>Makes the object for services that are behaviours and have to outlive changes of scene.</summary>
    private static SceneObject CreateHome(Container services) =>
        new("services", GameLoop.Current.Scenes.CreateLasting("services", services.CreateChild()));

    /// <param name="ControlPath">Such as "&lt;Keyboard&gt;/q".</param>
    public readonly record struct AbilityKeyBinding(string ControlPath) : IWrittenAs<AbilityKeyBinding, string>
    {
        public static AbilityKeyBinding FromWritten(string written) => new(written);
    }
}
