/*
 * Builds the real project container from the game's content and checks what it wires together. One
 * test compares the order in which services are resolved for saving, initialising, ticking and
 * notifying with the lists below. The other goes the way of a starting game: environment, login,
 * remote config, then a rule from the local config. Both create a PlayerGame before the container,
 * and so dispose of it after the container.
 */
using R3;
using Talvik.Combat;
using Talvik.Config;
using Talvik.Files;
using Talvik.Installers;
using Talvik.Login;
using Talvik.Notifications;
using Talvik.RemoteConfig;
using Talvik.Saves;
using Talvik.ServerEnvironment;

namespace Game.Tests.App;

public class ProjectInstallerTests
{
    /// <summary>
    /// Relative to the working directory of the test run, so it holds only while that lies four
    /// levels below the root.
    /// </summary>
    private const string Content = "../../../../content";

    /// <summary>What saves depends on the order: a later service may add to an earlier one's part.</summary>
    private const string Saving = """
        InventoryService CharacterService SkillTreeService SquadService PlayerService TimeService SummonService WorldService DungeonThemeService
        FtueService GachaService SettingsService PotionsService PotionCraftingService HubService DungeonService CharacterSortFilterService
        DailyRewardService ValueTrackerService DailyChallengeService
        """;
    private const string Initialising = """
        ServerEnvironmentService CameraService CharacterService CombatService TimeService EncounterLoaderService PotionCraftingService
        ShopService RealmQuestHelperService TowerTrialsService QualityService DailyChallengeService
        """;
    private const string Ticking = "CameraService FtueService DungeonService";
    private const string Notifying = "PlayerService GachaService PotionCraftingService DailyChallengeService";

    [Fact]
    public void Services_save_start_move_and_notify_in_their_order()
    {
        using var game = new PlayerGame();
        using var project = Start();
        AssertOrder<ISaveHandler>(Saving);
        AssertOrder<IInitializable>(Initialising);
        AssertOrder<ITickable>(Ticking);
        AssertOrder<INotificationProvider>(Notifying);

        void AssertOrder<T>(string order)
        {
            // ResolveAll gives the services in the container's order, and their type names are
            // compared with the list.
            var names = project.Container.ResolveAll<T>().Select(service => service!.GetType().Name).ToArray();
            // Listed names that were not resolved are left out of the expectation. A service that
            // is resolved but not listed, or stands in another place, fails the test.
            Assert.Equal(order.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Where(names.Contains), names);
        }
    }

    [Fact]
    public void The_game_finds_its_backend_and_its_rules()
    {
        using var game = new PlayerGame();
        using var project = Start();
        var environment = project.Container.Resolve<ServerEnvironmentService>();
        var login = project.Container.Resolve<ILoginProvider>();
        // The login needs the environment's value, which arrives only after some frames.
        game.PlayUntil(() => environment.ConfigValue != null);
        login.Login(environment.ConfigValue!, null);
        game.PlayUntil(() => login.LoggedIn);
        DataCard? changes = null;
        // Subscribed before the refresh, so that no answer can be missed.
        project.Container.Resolve<IRemoteConfigProvider>().ObserveConfig.Subscribe(card => changes = card);
        project.Container.Resolve<IRemoteConfigProvider>().RefreshConfig(null);
        // One and the same card must bring all three parts, because each new card replaces the one
        // before.
        game.PlayUntil(() => changes is { Characters: not null, Dungeons: not null, ShopItems: not null });
        int squad = 0;
        project.Container.Resolve<IConfigService>().ObserveConfig<CombatConfig>().Subscribe(rules => squad = rules.MaxPartySize);
        // No frame passes after subscribing, so the config service has to hand over its current
        // value at once.
        Assert.Equal(5, squad);
    }

    private static ProjectContext Start()
    {
        // A static setting, made before the container is built so that its services find the
        // backend's files here.
        LocalFileHandler.InternalStreamingAssets = Path.Combine(Content, "config/backend");
        return new ProjectContext(GameContent.Load(Content).Get<ProjectInstaller>("config/project"));
    }
}
