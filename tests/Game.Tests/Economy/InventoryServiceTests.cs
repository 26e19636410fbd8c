/*
 * Tests the inventory by itself, without a booted game. Each test gets a service from Start, whose
 * argument is what a new game would hold, and drives it by adding, removing, saving and loading. A
 * restart is played by writing one service's SaveData and loading it into a second one. Most calls
 * pass updateSave: false, since the tests look at the held amounts and not at the stored file.
 */
using R3;
using Talvik.Config;
using Talvik.Counters;
using Talvik.Files;
using Talvik.Inventory;
using Talvik.Saves;
using Talvik.Time;

namespace Game.Tests.Economy;

public class InventoryServiceTests
{
    /// <summary>
    /// Currency is what has spending counted; the snail lacks it and serves as the counterexample.
    /// xUnit builds a new instance of the class for each test, so a test may change these
    /// definitions without touching another.
    /// </summary>
    private readonly InventoryItemDefinition _coin = new() { Id = "coin", Currency = true };
    private readonly InventoryItemDefinition _snail = new() { Id = "snail", Type = InventoryItemType.PotionIngredient };
    private readonly ValueTrackerService _counters = new();
    private readonly SaveService _saves = new(new LocalFileHandler(new JSONService()),
        new TimeService(new ConfigService(new DefaultConfig())));

    [Fact]
    public void Whoever_watches_hears_what_came_what_went_and_when_nothing_is_left()
    {
        var inventory = Start([]);
        var changes = new List<InventoryItemQuantity>();
        var totals = new List<int>();
        inventory.ObserveItemChange().Subscribe(changes.Add);
        inventory.ObserveItemQuantity(_snail).Subscribe(totals.Add);

        inventory.AddItem(new(_snail, 10), updateSave: false);
        Assert.True(inventory.RemoveItem(new(_snail, 4), updateSave: false));
        Assert.True(inventory.RemoveItem(new(_snail, 0), updateSave: false));
        Assert.False(inventory.RemoveItem(new(_snail, 7), updateSave: false));
        Assert.True(inventory.RemoveItem(new(_snail, 6), updateSave: false));

        // A change carries the amount that came or went, without a sign, but 0 when the removal
        // leaves nothing. The first entry is what a subscriber receives at once. Removing 0
        // succeeds and removing 7 of 6 fails, and neither is announced.
        Assert.Equal([default, new(_snail, 10), new(_snail, 4), new(_snail, 0)], changes);
        Assert.Equal([0, 10, 6, 0], totals);
        Assert.DoesNotContain(_snail, inventory.Items());
    }

    [Fact]
    public void A_price_is_paid_whole_or_not_at_all()
    {
        var inventory = Start([new(_coin, 50), new(_snail, 3)]);
        Assert.False(inventory.RemoveItems([new(_coin, 10), new(_snail, 4)], updateSave: false));
        // Each row alone could be paid from three snails, so the rows for one item have to be
        // added up before anything is taken.
        Assert.False(inventory.RemoveItems([new(_snail, 2), new(_coin, 10), new(_snail, 2)], updateSave: false)); // four snails in all
        Assert.Equal((50, 3), (inventory.GetItemQuantity(_coin), inventory.GetItemQuantity(_snail)));

        Assert.True(inventory.RemoveItems([new(_snail, 1), new(_coin, 10), new(_snail, 2)], updateSave: false));
        Assert.Equal((40, 0), (inventory.GetItemQuantity(_coin), inventory.GetItemQuantity(_snail)));
    }

    [Fact]
    public void Only_money_that_was_really_spent_is_counted()
    {
        var inventory = Start([new(_coin, 5), new(_snail, 5)]);
        int spent = 0;
        _counters.ObserveValue("spendCurrencycoin").Subscribe(value => spent = value);
        // Six coins are more than the five held and minus three is no spending, so only the 4 may
        // reach the counter. The counter's key is a prefix followed by the item's id.
        foreach (int coins in new[] { 6, -3, 4 }) inventory.RemoveItem(new(_coin, coins), updateSave: false);
        inventory.RemoveItem(new(_snail, 1), updateSave: false);
        Assert.Equal(4, spent);
    }

    [Fact]
    public void A_new_game_begins_with_what_it_was_given_once()
    {
        var inventory = Start([new(_coin, 100)]);
        inventory.AddItem(new(_snail, 1), updateSave: false);
        // Null stands for a game without a save: the starting contents come back and the snail
        // added meanwhile is dropped.
        inventory.LoadSaveData(null).Subscribe();
        Assert.Equal(new() { [_coin] = 100 }, inventory.Items());
    }

    [Fact]
    public void Everything_is_there_after_a_restart_but_what_the_game_no_longer_knows()
    {
        using var game = new PlayerGame();
        var saved = new SaveData();
        Start([new(_coin, 7), new(_snail, 2), new(new InventoryItemDefinition { Id = "gone" }, 1)]).GetSaveData(saved);

        var inventory = Start([new(_coin, 100)]);
        int coins = 0;
        // Subscribed before the load, so the 7 shows that loading also tells those who are already
        // watching. The saved amount replaces the starting 100 and is not added to it.
        inventory.ObserveItemQuantity(_coin).Subscribe(value => coins = value);
        inventory.LoadSaveData(saved).Subscribe();
        Assert.Equal(new() { [_coin] = 7, [_snail] = 2 }, inventory.Items());
        Assert.Equal(7, coins);
        Assert.Equal(["Unable to find inventory item for id: gone"], game.Problems);
        game.Problems.Clear();
    }

    [Fact]
    public void An_item_that_was_moved_to_another_shelf_is_still_there()
    {
        var saved = new SaveData();
        Start([new(_snail, 2)]).GetSaveData(saved);
        // The save was written while the snail was still an ingredient. Loading has to recognise
        // it by its id, and the snail added afterwards must join the same pile: 2 + 1 = 3.
        _snail.Type = InventoryItemType.Upgrade;
        var inventory = Start([]);
        inventory.LoadSaveData(saved).Subscribe();
        inventory.AddItem(new(_snail, 1), updateSave: false);
        Assert.Equal(new() { [_snail] = 3 }, inventory.Items());
    }

    [Fact]
    public void A_purse_that_is_full_stays_full()
    {
        var saved = new SaveData();
        Start([new(_coin, int.MaxValue)]).GetSaveData(saved);
        saved.Inventory!.InventoryCategories!.Add(saved.Inventory.InventoryCategories[0]); // as if the coins were listed twice
        var inventory = Start([]);
        inventory.LoadSaveData(saved).Subscribe();
        // Plain int addition would turn the two full rows into -2, and the 5 added below would
        // wrap to a negative number too. Both sums have to stop at int.MaxValue.
        Assert.Equal(int.MaxValue, inventory.GetItemQuantity(_coin));

        inventory.AddItem(new(_coin, 5), updateSave: false);
        Assert.Equal(int.MaxValue, inventory.GetItemQuantity(_coin));
    }

    [Fact]
    public void Rewards_are_the_same_if_they_give_the_same()
    {
        // Equality goes by content: one side is built from the definition, the other from an
        // inventory quantity.
        Assert.Equal(new ItemQuantity(_coin, 2), new ItemQuantity(new InventoryItemQuantity(_coin, 2)));
        Assert.NotEqual(new Item(_coin), new Item(_snail));
        Assert.True(Item.PlayerXp() == Item.PlayerXp());
        Assert.False(Item.PlayerXp() == new Item());
    }

    /// <summary>
    /// The database knows the coin and the snail only, which is why the item called "gone" cannot
    /// be loaded. Services started in the same test share the save service and the counters.
    /// </summary>
    private InventoryService Start(InventoryItemQuantity[] held) => new(
        new StaticInventoryContents().With("items", held),
        new InventoryItemDatabase().With("contents", new List<InventoryItemDefinition> { _coin, _snail }),
        _saves, _counters);
}
