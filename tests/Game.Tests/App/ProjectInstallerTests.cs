using Talvik.Installers;
using Talvik.Notifications;
using Talvik.Saves;

namespace Game.Tests.App;

public class ProjectInstallerTests
{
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
        File.Copy("../../../../content/config/backend/config.json", Path.Combine(game.Shipped, "config.json"));
        using var project = new ProjectContext(new ProjectInstaller());
        AssertOrder<ISaveHandler>(Saving);
        AssertOrder<IInitializable>(Initialising);
        AssertOrder<ITickable>(Ticking);
        AssertOrder<INotificationProvider>(Notifying);

        void AssertOrder<T>(string order)
        {
            var names = project.Container.ResolveAll<T>().Select(service => service!.GetType().Name).ToArray();
            Assert.Equal(order.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Where(names.Contains), names);
        }
    }
}
