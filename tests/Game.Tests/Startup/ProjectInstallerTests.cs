/*
 * Checks how the game's services are put together: which ones the container hands out for each
 * role and in what order, that a closed game can be collected, and that login and the remote rules
 * arrive. The order lists are plain names split at white space, and are compared both with the
 * classes in the assembly and with what the container resolves.
 */
using System.Runtime.CompilerServices;
using R3;
using Talvik.Backend;
using Talvik.Common.Services;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Installers;
using Talvik.Login;
using Talvik.Notifications;
using Talvik.RemoteConfig;
using Talvik.Saves;
using Talvik.Tutorials;

namespace Game.Tests.Startup;

public class ProjectInstallerTests
{
    /// <summary>What saves depends on the order: a later service may add to an earlier one's part.</summary>
    private const string Saving = """
        InventoryService CharacterService SkillTreeService SquadService PlayerService TimeService SummonService WorldService DungeonThemeService
        FtueService AudioService GachaService SettingsService PotionsService PotionCraftingService HubService DungeonService CharacterSortFilterService
        DailyRewardService ValueTrackerService DailyChallengeService
        """;
    /// <summary>
    /// The order in which the container must hand out the services to be initialised; swapping two
    /// bindings fails the test.
    /// </summary>
    private const string Initialising = """
        ServerEnvironmentService CameraService CharacterService CombatService TimeService EncounterLoaderService PotionCraftingService
        ShopService RealmQuestHelperService TowerTrialsService QualityService DailyChallengeService
        """;
    private const string Ticking = "CameraService FtueService DungeonService";
    private const string Notifying = "PlayerService GachaService PotionCraftingService DailyChallengeService";

    [Fact]
    public void Services_save_start_move_and_notify_in_their_order()
    {
        using var play = Play.Scene("hub");
        AssertOrder<ISaveHandler>(Saving);
        AssertOrder<IInitializable>(Initialising);
        AssertOrder<ITickable>(Ticking);
        AssertOrder<INotificationProvider>(Notifying);

        void AssertOrder<T>(string order)
        {
            // Expected is whatever the code says of itself, so that a forgotten binding shows.
            var built = typeof(ProjectInstaller).Assembly.GetTypes().Where(static type => type.IsClass && type.IsAssignableTo(typeof(T))
                // Lessons start these.
                && !type.IsAssignableTo(typeof(ITutorialTrigger)) && !type.IsAssignableTo(typeof(AbstractTutorialStepObjective)));
            string[] names = order.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            // A name missing from the list gets index -1 and would sort to the front, but the next
            // check fails on it first and tells which it is.
            var expected = built.Select(static type => type.Name).OrderBy(name => Array.IndexOf(names, name)).ToArray();
            Assert.Empty(expected.Except(names));
            // Order and number both count: a class that was never bound, or was bound twice, makes
            // the sequences differ.
            Assert.Equal(expected, play.Place.Container.ResolveAll<T>().Select(static service => service!.GetType().Name));
        }
    }

    [Fact]
    public void A_closed_game_leaves_the_memory()
    {
        // The game is played in a method that is not inlined, so no local variable of this one can
        // keep the container alive.
        var closed = PlayAndClose();
        using var next = Play.Scene("loading"); // the current loop, input and interface are the last game's until another starts
        GC.Collect();
        // Objects with finalizers outlive the first collection; once the finalizers have run, the
        // second can take them and what they held.
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.False(closed.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference PlayAndClose()
        {
            using var play = Play.Boot();
            return new WeakReference(play.Host.Container);
        }
    }

    [Fact]
    public void The_game_finds_its_backend_and_its_rules()
    {
        using var play = Play.Scene("hub");
        var services = play.Place.Container;
        var environment = services.Resolve<ServerEnvironmentService>();
        var login = services.Resolve<ILoginProvider>();
        // The configuration comes first because the login needs it, and the rules are only asked
        // for once the login is through.
        play.WaitFor(() => environment.ConfigValue != null);
        login.Login(environment.ConfigValue!, null);
        play.WaitFor(() => login.LoggedIn);
        DataCard? changes = null;
        // Subscribed before the refresh, so that the card it brings isn't missed; a later card
        // replaces an earlier one.
        services.Resolve<IRemoteConfigProvider>().ObserveConfig.Subscribe(card => changes = card);
        services.Resolve<IRemoteConfigProvider>().RefreshConfig(null);
        play.WaitFor(() => changes is { Characters: not null, Dungeons: not null, ShopItems: not null });
        int squad = 0;
        // Nothing is waited for before the check, so the rules must already be handed over while
        // subscribing; otherwise the squad would still be 0.
        services.Resolve<IConfigService>().ObserveConfig<CombatConfig>().Subscribe(rules => squad = rules.MaxPartySize);
        Assert.Equal(5, squad);
    }
}
