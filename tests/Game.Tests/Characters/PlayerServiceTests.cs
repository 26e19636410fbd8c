/*
 * Checks how a PlayerService turns experience into levels, hands out level rewards, saves its
 * state and feeds the nameplate and level screen. The constructor builds the service from the
 * container of a Skirmish with a small level table, and the tests share that setup through fields.
 * Rewards land in the inventory of the same game, where they are counted.
 */
using Engine.Injection;
using R3;
using Talvik.Config;
using Talvik.Gacha;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Saves;
using Talvik.Tutorials;
using Talvik.Worlds;

namespace Game.Tests.Characters;

public sealed class PlayerServiceTests : IDisposable
{
    private readonly InventoryItemDefinition _coin = new() { Id = "coin" };
    private readonly FeatureUnlockAssets _features = new();
    private readonly Skirmish _game = new();
    private readonly PlayerService _player;

    /// <summary>
    /// The entry at index 0 is the starting level. Reaching level 1 takes 100 experience, and level
    /// 2 another 150, counted from level 1 and not from the start.
    /// </summary>
    public PlayerServiceTests() => _player = _game.Get<Container>().Create<PlayerService>(
        new PlayerLevelConfig().With("levels",
            new List<PlayerLevelEntry> { new(), new() { XPRequired = 100, Rewards = [new(_coin, 5)] }, new() { XPRequired = 150 } }),
        _game.Get<Container>().Create<FtueService>(new TutorialsDatabase()), _features, new WorldDefinitionDatabase());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Experience_leads_through_several_levels_and_what_is_left_stays()
    {
        var reached = new List<int>();
        using var watch = _player.ObservePlayerLevelledUp().Subscribe(reached.Add);
        // 300 pays 100 for level 1 and 150 for level 2, which leaves 50.
        _player.AddPlayerXp(300, updateSave: false);
        Assert.Equal([1, 2], reached);
        Assert.Equal((2, 50), (_player.PlayerLevel, _player.PlayerXp));

        // No level follows the second, so further experience just piles up: 50 + 1000.
        _player.AddPlayerXp(1000, updateSave: false);
        Assert.Equal((2, 1050), (_player.PlayerLevel, _player.PlayerXp));
    }

    [Fact]
    public void A_level_gives_once_also_after_a_restart()
    {
        _player.AddPlayerXp(120, updateSave: false);
        _player.ClaimLevelRewards(1);
        _player.ClaimLevelRewards(1);
        var saved = new SaveData();
        _player.GetSaveData(saved);
        // Loading null puts the player back to the start but leaves the inventory alone, so the 5
        // coins at the end prove that three claims paid once.
        _player.LoadSaveData(null);
        Assert.Equal((0, 0), (_player.PlayerLevel, _player.PlayerXp));
        _player.LoadSaveData(saved);
        _player.ClaimLevelRewards(1);
        Assert.Equal((1, 20, 5), (_player.PlayerLevel, _player.PlayerXp, _game.Get<InventoryService>().GetItemQuantity(_coin)));
    }

    [Fact]
    public void The_nameplate_calls_for_rewards_and_leads_to_what_a_level_brings()
    {
        _features.With("hubBuildingAssets",
            new FeatureUnlockAssets.HubBuildingAssets[] { new() { Building = HubBuilding.Gacha, Assets = new() { Name = "Lockers" } } });
        // The locker building opens at player level 2, so its asset name is expected as the major
        // reward of that level.
        _game.Get<IConfigService>().UpsertConfig(new GachaConfig { PlayerLevelRequiredToUnlock = 2 });
        PlayerNameplateModel? plate = null;
        PlayerLevelScreenModel? screen = null;
        using var plates = _player.ObservePlayerNameplateModel(clickable: true).Subscribe(model => plate = model);
        using var screens = _player.ObservePlaverLevelScreenModel().Subscribe(model => screen = model);
        _player.AddPlayerXp(130, updateSave: false);
        // 130 experience is level 1 with 30 of the 150 for the next; the one call to action is the
        // unclaimed reward of level 1.
        Assert.Equal((1, 30, 150, 1), (plate!.Level, plate.Xp, plate.NextLevelXp, plate.Cta.Count));

        plate.OnClicked!();
        // The screen shows the total of 130, whereas the nameplate shows the 30 within the level;
        // 30 / 150 gives the progress of 0.2.
        Assert.Equal((130, 0.2f, "Lockers"), (screen!.CurrentXp, screen.NextLevelProgress, screen.Levels[2].MajorRewardName));
        screen.Levels[1].OnClicked!();
        Assert.Equal((false, true), (plate.Cta.Visible, screen.Levels[1].Claimed));
        screen.OnDismissClicked!();
        Assert.Null(screen);
    }

    [Theory]
    [InlineData(130, 1, 30)]
    [InlineData(-20, 0, 0)]
    public void Testers_can_give_and_take_experience(int change, int level, int xp)
    {
        // Taking 20 from nothing stops at 0. From 130, adding 200 crosses into level 2 with 80
        // left, and taking 200 must lead back down to level 1 with 30.
        _player.DebugModifyPlayerXp(change);
        Assert.Equal((level, xp), (_player.PlayerLevel, _player.PlayerXp));
        _player.DebugModifyPlayerXp(200);
        _player.DebugModifyPlayerXp(-200);
        Assert.Equal((level, xp), (_player.PlayerLevel, _player.PlayerXp));
    }
}
