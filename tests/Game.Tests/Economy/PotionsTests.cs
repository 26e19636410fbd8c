/*
 * Checks how many potions a run may use, separate from how many the player owns. Charges are set
 * from the owned amount and the slot's limit by `ResetPotionCharges`, and `UseCharge` then lowers
 * both numbers together. Potions are put into slots with `SetPotions` before that reset, while
 * `ValidatePotionSlots` and `FillEmptyBag` tidy the slots afterwards. xUnit makes a new object for
 * each test, so each gets its own game with two slots of three.
 */
using R3;
using Talvik.Config;
using Talvik.Inventory;
using Talvik.Potions;

namespace Game.Tests.Economy;

public sealed class PotionsTests : IDisposable
{
    private readonly PotionItemDefinition _tea = new() { Id = "tea", Type = InventoryItemType.Potion },
        _soup = new() { Id = "soup", Type = InventoryItemType.Potion };
    private readonly Skirmish _game = new();

    public PotionsTests() => SetSlots(3, 3);

    private PotionsService Potions => _game.Get<PotionsService>();
    private InventoryService Inventory => _game.Get<InventoryService>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_run_begins_with_as_many_as_fit_and_nobody_drinks_what_they_do_not_own()
    {
        int left = -1, used = 0;
        using var watch = Potions.ObserveRemainingCharges(_tea).Subscribe(charges => left = charges);
        using var count = Potions.ObservePotionUsed.Subscribe(_ => used++);
        Inventory.AddItem(new(_tea, 5), updateSave: false);
        Potions.SetPotions([_tea, _soup], triggerSave: false);
        Potions.ResetPotionCharges();
        // Five are owned but the slot holds three.
        Assert.Equal(3, left);

        Potions.UseCharge(_tea);
        Assert.Equal((2, 4), (left, Inventory.GetItemQuantity(_tea)));

        // Leaves 1 of the 4 owned, and the charges drop from 2 to 1 with it. Getting three back
        // does not raise them again during the run.
        Inventory.RemoveItem(new(_tea, 3), updateSave: false);
        Assert.Equal(1, left);
        Inventory.AddItem(new(_tea, 3), updateSave: false);
        Assert.Equal(1, left);

        Potions.UseCharge(_tea);
        // No charge is left for this second use, so it takes nothing from the 3 owned and is not
        // counted.
        Potions.UseCharge(_tea);
        Assert.Equal((0, 3, 2), (left, Inventory.GetItemQuantity(_tea), used));
    }

    [Fact]
    public void Only_the_first_slot_is_open_and_what_is_used_up_leaves_its_slot()
    {
        Inventory.AddItem(new(_tea, 1), updateSave: false);
        Inventory.AddItem(new(_soup, 1), updateSave: false);
        Potions.SetPotions([_tea, _soup], triggerSave: false);
        Potions.ResetPotionCharges();
        // The soup is owned, yet its slot is still locked and gets no charge.
        Assert.Equal([1, 0], Potions.PotionSlots.Select(slot => slot.Charges));

        SetSlots(2, 2, 2); // the settings were replaced
        Assert.Equal([_tea, null, null], Potions.PotionSlots.Select(slot => slot.PotionItemDefinition));

        Inventory.RemoveItem(new(_tea, 1), updateSave: false);
        // Losing the last tea does not have to clear the slot by itself; the test asks for that
        // clearing here.
        Potions.ValidatePotionSlots();
        Assert.Null(Potions.GetSlotForPotion(_tea));
    }

    [Fact]
    public void An_empty_bag_is_filled_with_what_was_drunk_last_or_else_with_what_there_is_most_of()
    {
        Inventory.AddItem(new(_tea, 1), updateSave: false);
        Inventory.AddItem(new(_soup, 20), updateSave: false);
        Potions.SetPotions([], triggerSave: false);
        Potions.FillEmptyBag();
        // Nothing was drunk yet, so the 20 soups win over the single tea.
        Assert.NotNull(Potions.GetSlotForPotion(_soup));

        Potions.SetPotions([_tea], triggerSave: false);
        Potions.ResetPotionCharges();
        Potions.UseCharge(_tea);
        Potions.ValidatePotionSlots();
        // Tea is owned again but lies in no slot. It must be chosen over the 20 soups because it
        // was drunk last.
        Inventory.AddItem(new(_tea, 1), updateSave: false); // won in the same run
        Potions.FillEmptyBag();
        Assert.NotNull(Potions.GetSlotForPotion(_tea));
    }

    /// <summary>
    /// Each number makes one slot with that limit, and the new settings replace the earlier ones in
    /// the running game.
    /// </summary>
    private void SetSlots(params int[] amounts) =>
        _game.Get<IConfigService>()
            .UpsertConfig(new PotionsConfig { PotionSlots = Array.ConvertAll(amounts, amount => new PotionSlot { MaxAmount = amount }) });
}
