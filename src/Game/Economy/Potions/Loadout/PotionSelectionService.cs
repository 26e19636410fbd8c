/*
 * Runs the screen on which potions are packed for a run, working on a copy of the loadout.
 * ShowEditPotionScreen takes the copy and opens the screen; ObserveEditPotionsModel then builds a
 * fresh model when the squad, dungeon, slots, potion stock or pending choice changes. Clicks in
 * that model go through Pack or Unpack to SetPending, which publishes the choice and so brings the
 * next model. Only confirming hands the choice to PotionsService, and both ways out end in Close.
 */
using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Inventory;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Squad;

namespace Talvik.Potions;

/// <summary>Lets the player pack potions for a run. The choice is pending until it is confirmed.</summary>
public sealed class PotionSelectionService
{
    /// <summary>One entry for each slot of the loadout.</summary>
    private readonly CurrentValue<PotionItemDefinition?[]> _pendingPotions = new([]);
    private readonly CurrentValue<bool> _screenVisible = new(false);
    private Action? _selectionFinished;

    [Inject] private readonly PotionsService _potionsService = null!;
    [Inject] private readonly PotionCraftingService _potionCraftingService = null!;
    [Inject] private readonly InventoryService _inventoryService = null!;
    [Inject] private readonly DungeonService _dungeonService = null!;
    [Inject] private readonly SquadService _squadService = null!;
    [Inject] private readonly CharacterDifficultyTierConfig _difficultyTierConfig = null!;

    private PotionItemDefinition?[] Pending => _pendingPotions.Value;

    /// <param name="callback">Runs when the screen closes, confirmed or not.</param>
    public void ShowEditPotionScreen(Action? callback)
    {
        // ConvertAll makes a new array, so packing leaves the real slots alone until the player
        // confirms. It is filled before the screen becomes visible, so the first visible model
        // already shows the current loadout.
        _pendingPotions.Value = Array.ConvertAll(_potionsService.PotionSlots, static slot => slot.PotionItemDefinition);
        _selectionFinished = callback;
        _screenVisible.Value = true;
    }

    /// <summary>
    /// The pending potions take part only as a trigger, since ScreenModel reads them through
    /// Pending. CombineLatest gives nothing until each source has given a value.
    /// </summary>
    public Observable<EditPotionsScreenModel?> ObserveEditPotionsModel() => _screenVisible.CombineLatest(
        _squadService.ObserveCurrentSquadCharacters(), _squadService.ObserveCurrentSquadPowerLevel(),
        _dungeonService.ObserveCurrentDungeon(), _pendingPotions, _potionsService.ObservePotionSlots,
        _inventoryService.ObserveItemChange(InventoryItemType.Potion),
        (visible, squad, power, realm, _, slots, _) =>
            visible ? ScreenModel(new(squad, power, realm, _difficultyTierConfig), slots) : null);

    private EditPotionsScreenModel ScreenModel(SquadRatingModel rating, PotionSlotTracker[] slots)
    {
        rating.OnElementsClicked = _squadService.ShowElementInfoPopup;
        rating.RoleWarning = null; // heroes are swapped elsewhere
        var pockets = slots.Select((slot, i) => SlotPanel(slot, Pending.ElementAtOrDefault(i))).ToList();
        var owned = _inventoryService.Items(InventoryItemType.Potion).Keys.OfType<PotionItemDefinition>();
        return new EditPotionsScreenModel
        {
            SquadRating = rating,
            ActivePotionPanels = pockets,
            PotionSelectionPanels = [.. owned.Select(potion => OwnedPanel(potion, PocketOf(potion)))],
            OnConfirmClicked = () =>
            {
                // Handed over before Close, because Close runs the callback.
                _potionsService.SetPotions(Pending, triggerSave: true);
                Close();
            },
            OnBackClicked = Close,
        };

        // IndexOf gives -1 for a potion that is not packed, and ElementAtOrDefault turns that into
        // null.
        PotionPanelModel? PocketOf(PotionItemDefinition potion) => pockets.ElementAtOrDefault(Array.IndexOf(Pending, potion));
    }

    /// <summary>
    /// A pocket carries what the slot allows or what is owned, whichever is less: with a limit of 3
    /// and 5 owned it shows 3, and OwnedPanel shows the other 2.
    /// </summary>
    private PotionPanelModel SlotPanel(PotionSlotTracker slot, PotionItemDefinition? potion) => potion == null
        ? new() { IsUnlocked = slot.IsUnlocked, IsEmpty = true }
        : new()
        {
            IsUnlocked = slot.IsUnlocked,
            Icon = potion.Icon,
            Colour = potion.TypeColour,
            Quantity = Math.Min(slot.MaxAmount, _inventoryService.GetItemQuantity(potion)),
            OnClicked = () => Unpack(potion),
        };

    /// <param name="pocket">Where the potion is packed, if anywhere.</param>
    private PotionSelectionPanelModel OwnedPanel(PotionItemDefinition potion, PotionPanelModel? pocket) => new()
    {
        IsEquipped = pocket != null,
        Name = potion.ItemName,
        Icon = potion.Icon,
        Colour = potion.TypeColour,
        Quantity = _inventoryService.GetItemQuantity(potion) - (pocket?.Quantity ?? 0),
        OnClicked = pocket != null ? () => Unpack(potion) : () => Pack(potion),
        OnViewClicked = () => _potionCraftingService.ShowPotionCraftedScreen(potion, newPotion: false),
    };

    private void Pack(PotionItemDefinition potion)
    {
        // Finds the first slot that is both unlocked and empty. With none, IndexOf gives -1 and
        // SetPending ignores the click.
        var isFree = _potionsService.PotionSlots.Zip(Pending, static (slot, pending) => slot.IsUnlocked && pending == null).ToList();
        SetPending(isFree.IndexOf(true), potion);
    }

    private void Unpack(PotionItemDefinition potion) => SetPending(Array.IndexOf(Pending, potion), null);

    private void SetPending(int index, PotionItemDefinition? potion)
    {
        if (index < 0) return;

        Pending[index] = potion;
        // The array was edited in place, so it has to be assigned again to tell the observers.
        _pendingPotions.Value = Pending;
    }

    private void Close()
    {
        // Hidden first, so the callback runs with the screen already closed.
        _screenVisible.Value = false;
        _selectionFinished?.Invoke();
    }
}
