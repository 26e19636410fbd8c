using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Config;
using Talvik.Counters;
using Talvik.Inventory;
using Talvik.Saves;

namespace Talvik.Potions;

/// <summary>The potions that the party takes along, and how many are left in this run.</summary>
public sealed class PotionsService : ISaveHandler, IDisposable
{
    private readonly CurrentValue<PotionSlotTracker[]> _potionSlots = new([]);
    private readonly Event<PotionItemDefinition> _potionUsed = new();
    private readonly InventoryService _inventoryService;
    private readonly IDisposable _config;
    private PotionItemDefinition? _lastUsed;

    /// <summary>What has been drunk in a run that is not over yet. Whoever breaks it off has it back, as the run is not kept either.</summary>
    private readonly List<PotionItemDefinition> _drunk = [];

    [Inject] private readonly SaveService _saveService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    public PotionsService(InventoryService inventoryService, IConfigService configService)
    {
        _inventoryService = inventoryService;
        _config = configService.ObserveConfig<PotionsConfig>().Subscribe(MakeSlots);
    }

    public PotionSlotTracker[] PotionSlots => _potionSlots.Value;

    /// <summary>The party takes no potion along.</summary>
    public bool AreSlotsEmpty => Array.TrueForAll(PotionSlots, static slot => slot.PotionItemDefinition == null);

    /// <summary>Told whenever the potions in the slots change.</summary>
    public Observable<PotionSlotTracker[]> ObservePotionSlots => _potionSlots;
    public Observable<PotionItemDefinition> ObservePotionUsed => _potionUsed;

    /// <summary>Fills all slots. Those behind the end of the array become empty.</summary>
    public void SetPotions(PotionItemDefinition?[] potions, bool triggerSave)
    {
        for (int i = 0; i < PotionSlots.Length; i++) PotionSlots[i].SetPotionDefinition(potions.ElementAtOrDefault(i));
        _potionSlots.Value = PotionSlots;
        if (triggerSave) _saveService.Save();
    }

    public PotionSlotTracker? GetSlotForPotion(PotionItemDefinition potion) =>
        Array.Find(PotionSlots, slot => slot.PotionItemDefinition == potion);

    public void UseCharge(PotionItemDefinition potion)
    {
        if (GetSlotForPotion(potion)?.ReduceCharge() != true) return;
        _lastUsed = potion;
        _drunk.Add(potion);
        _valueTrackerService.UpdateValue(TrackerKeyConstants.UsePotion + potion.Ability?.Name, 1);
        _valueTrackerService.UpdateValue(TrackerKeyConstants.UsePotionAny, 1);
        _potionUsed.Publish(potion);
    }

    /// <summary>0 while no slot holds it.</summary>
    public Observable<int> ObserveRemainingCharges(PotionItemDefinition potion) =>
        _potionSlots.Select(_ => GetSlotForPotion(potion)?.ObserveCharges ?? Observable.Return(0)).Switch();

    /// <summary>Refills the potion charges for a new run.</summary>
    public void ResetPotionCharges()
    {
        foreach (var slot in PotionSlots) slot.ResetCharges();
    }

    /// <summary>What the player would have back by breaking the run off.</summary>
    public IReadOnlyList<PotionItemDefinition> Drunk => _drunk;

    /// <summary>The run is won or lost: what was drunk is gone.</summary>
    public void ForgetDrunk() => _drunk.Clear();

    public void GiveBackDrunk()
    {
        foreach (var potion in _drunk) _inventoryService.AddItem(new(potion, 1), updateSave: false);
        _drunk.Clear();
        _saveService.Save();
    }

    /// <summary>Takes out what the player does not own any more.</summary>
    public void ValidatePotionSlots()
    {
        var gone = Array.FindAll(PotionSlots,
            slot => slot.PotionItemDefinition is { } potion && _inventoryService.GetItemQuantity(potion) <= 0);
        foreach (var slot in gone) slot.SetPotionDefinition(null);
        if (gone.Length > 0) _potionSlots.Value = PotionSlots;
    }

    /// <summary>
    /// Nobody who owns a potion sets out without one: the kind that was used last comes along, or else the one of which there are most.
    /// </summary>
    public void FillEmptyBag()
    {
        if (!AreSlotsEmpty) return;
        var kinds = _inventoryService.Items(InventoryItemType.Potion).Where(static held => held.Value > 0)
            .OrderByDescending(held => held.Key == _lastUsed).ThenByDescending(static held => held.Value);
        if (kinds.Select(static held => held.Key).OfType<PotionItemDefinition>().FirstOrDefault() is { } potion)
            SetPotions([potion], triggerSave: true);
    }

    public void GetSaveData(SaveData saveData) =>
        saveData.PotionsSaveData =
            new PotionsSaveData
            {
                EquippedPotions = Array.ConvertAll(PotionSlots, static slot => slot.PotionItemDefinition?.Id ?? ""),
                DrunkPotions = [.. _drunk.Select(static potion => potion.Id)],
            };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        if (saveData?.PotionsSaveData?.EquippedPotions is { } saved)
            SetPotions(Array.ConvertAll(saved, id => _inventoryService.GetItemFromId(id ?? "") as PotionItemDefinition),
                triggerSave: false);
        foreach (string id in saveData?.PotionsSaveData?.DrunkPotions ?? []) // the game was closed in the middle of a run
            if (_inventoryService.GetItemFromId(id) is { } potion) _inventoryService.AddItem(new(potion, 1), updateSave: false);
        return Observable.Return(Unit.Default);
    }

    public void Dispose()
    {
        _config.Dispose();
        foreach (var slot in PotionSlots) slot.Dispose();
    }

    /// <summary>Only the first slot is unlocked. It keeps its potion when the configuration is replaced.</summary>
    private void MakeSlots(PotionsConfig config)
    {
        var former = PotionSlots;
        var slots = (config.PotionSlots ?? [])
            .Select((slot, i) => new PotionSlotTracker(_inventoryService, slot.MaxAmount, isUnlocked: i == 0)).ToArray();
        for (int i = 0; i < slots.Length && i < former.Length; i++)
            if (slots[i].IsUnlocked) slots[i].SetPotionDefinition(former[i].PotionItemDefinition);
        foreach (var slot in former) slot.Dispose();
        _potionSlots.Value = slots;
    }
}
