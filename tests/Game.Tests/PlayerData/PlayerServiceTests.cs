/*
 * Drives a PlayerService through gains, losses, claims and a save, and compares level and
 * remaining experience after each. The service is built from the container of a Skirmish, so
 * claimed rewards land in that fight's InventoryService, where they can be counted. The test
 * framework makes a new instance of the class for each case, so no progress leaks between them.
 */
using Game.Tests.Abilities;
using Game.Tests.Core;
using R3;
using Talvik.Inventory;
using Talvik.PlayerData;
using Talvik.Saves;

namespace Game.Tests.PlayerData;

public sealed class PlayerServiceTests : IDisposable
{
    private readonly InventoryItemDefinition _coin = new() { Id = "coin" };
    private readonly Skirmish _game = new();
    private readonly PlayerService _player;

    /// <summary>
    /// Experience is counted per level, not in total: 300 pays 100 for level 1 and 150 for level 2
    /// and leaves 50. Past the last entry it just piles up.
    /// </summary>
    public PlayerServiceTests() => _player = _game.Get<Engine.Injection.Container>().Create<PlayerService>(new PlayerLevelConfig().With("levels", new List<PlayerLevelEntry>
    {
        new(), new() { XPRequired = 100, Rewards = [new(_coin, 5)] }, new() { XPRequired = 150 },
    }));

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Experience_leads_through_several_levels_and_what_is_left_stays()
    {
        var reached = new List<int>();
        using var watch = _player.ObservePlayerLevelledUp().Subscribe(reached.Add);
        _player.AddPlayerXp(300, updateSave: false);
        Assert.Equal([1, 2], reached);
        Assert.Equal((2, 50), (_player.PlayerLevel, _player.PlayerXp));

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
        _player.LoadSaveData(null);
        Assert.Equal((0, 0), (_player.PlayerLevel, _player.PlayerXp));
        _player.LoadSaveData(saved);
        // The claim has to be part of the save, because the coins already given stay in the
        // inventory: a second payment would make 10.
        _player.ClaimLevelRewards(1);
        Assert.Equal((1, 20, 5), (_player.PlayerLevel, _player.PlayerXp, _game.Get<InventoryService>().GetItemQuantity(_coin)));
    }

    [Theory]
    [InlineData(130, 1, 30)]
    [InlineData(-20, 0, 0)]
    public void Testers_can_give_and_take_experience(int change, int level, int xp)
    {
        _player.DebugModifyPlayerXp(change);
        Assert.Equal((level, xp), (_player.PlayerLevel, _player.PlayerXp));
        // Going down must undo going up. From level 1 with 30, adding 200 gives level 2 with 80;
        // taking 200 leaves -120, and the 150 paid for level 2 brings back 30.
        _player.DebugModifyPlayerXp(200);
        _player.DebugModifyPlayerXp(-200);
        Assert.Equal((level, xp), (_player.PlayerLevel, _player.PlayerXp));
    }
}
