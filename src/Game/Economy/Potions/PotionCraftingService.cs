using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Common.Services;
using Talvik.Config;
using Talvik.Counters;
using Talvik.Inventory;
using Talvik.Notifications;
using Talvik.Saves;
using Talvik.Time;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Potions;

/// <summary>The potion lab: known recipes and the slots in which they brew. Screens and saving have their own files.</summary>
public sealed partial class PotionCraftingService : IInitializable, INotificationProvider, IDisposable
{
    /// <summary>In the order of unlocking. The flag is for showing a recipe as its potion on the lab's screen.</summary>
    private readonly CurrentValue<OrderedDictionary<PotionRecipe, bool>> _unlockedRecipes = new([]);
    private readonly CurrentValue<List<PotionCraftingSlot>> _craftingSlots = new([]);
    private readonly CompositeDisposable _disposables = [];
    private PotionCraftingConfig _config;
    private int? _skipCostOverride;

    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly InventoryService _inventoryService = null!;
    [Inject] private readonly PotionRecipeDatabase _potionRecipeDatabase = null!;
    [Inject] private readonly TimeService _timeService = null!;
    [Inject] private readonly SaveService _saveService = null!;
    [Inject] private readonly FtueService _ftueService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    public PotionCraftingService(List<PotionRecipe> initialRecipes) => UnlockPotionRecipes(initialRecipes, updateSave: false);

    private List<PotionCraftingSlot> Slots => _craftingSlots.Value;
    private OrderedDictionary<PotionRecipe, bool> Recipes => _unlockedRecipes.Value;

    public void Initialize() => _disposables.Add(_configService.ObserveConfig<PotionCraftingConfig>().Subscribe(Configure));

    /// <summary>The same list again after every change.</summary>
    public Observable<List<PotionCraftingSlot>> ObservePotionSlots() => _craftingSlots;

    public bool IsRecipeUnlocked(PotionRecipe recipe) => Recipes.ContainsKey(recipe);

    /// <summary>What an ingredient is good for: a potion that the player can brew, or else one whose recipe is still to be found.</summary>
    public PotionRecipe? FindPotion(InventoryItemDefinition ingredient) =>
        Recipes.Keys.Concat(_potionRecipeDatabase.GetAllContents()).FirstOrDefault(recipe => recipe.Ingredients.Contains(ingredient));

    public void UnlockPotionRecipes(IEnumerable<PotionRecipe> recipes, bool updateSave)
    {
        foreach (var recipe in recipes) Recipes.TryAdd(recipe, false);
        _unlockedRecipes.Value = Recipes;
        if (updateSave) _saveService.Save();
    }

    /// <returns>Whether the recipe is new.</returns>
    public bool UnlockPotionRecipe(PotionRecipe recipe, bool updateSave)
    {
        if (IsRecipeUnlocked(recipe)) return false;

        UnlockPotionRecipes([recipe], updateSave);
        return true;
    }

    /// <summary>One of each ingredient, then the coins.</summary>
    public List<InventoryItemQuantity> GetPotionCost(PotionRecipe recipe) =>
        [.. recipe.Ingredients.Select(item => new InventoryItemQuantity(item, 1)), new(_config.PotionCostCurrency, recipe.Cost)];

    /// <summary>Does nothing unless the slot is idle and the whole cost is held.</summary>
    public void CraftPotion(PotionRecipe recipe, int slotIndex)
    {
        var slot = Slots[slotIndex];
        if (!slot.IsIdle || !_inventoryService.RemoveItems(GetPotionCost(recipe), updateSave: false)) return;

        var now = _timeService.Now;
        (slot.Result, slot.StartTime, slot.Deadline) = (recipe.Result, now, now.AddSeconds(recipe.BrewingTime));
        PublishAndSaveSlots();
        _valueTrackerService.UpdateValue(TrackerKeyConstants.CraftPotion + recipe.Result.Ability?.Name, 1);
        _valueTrackerService.UpdateValue(TrackerKeyConstants.CraftPotionAny, 1);
    }

    /// <summary>Does nothing unless the slot's brew is ready.</summary>
    public void ClaimSlot(int slotIndex)
    {
        var slot = Slots[slotIndex];
        if (slot.Result is not { } potion || !IsReady(slot)) return;

        (slot.Result, slot.StartTime, slot.Deadline) = (null, null, null);
        _inventoryService.AddItem(new InventoryItemQuantity(potion, 1), updateSave: false);
        ShowNewPotionBanner(potion);
        PublishAndSaveSlots();
    }

    /// <summary>Takes all that is ready, in the lab: there the next brew can begin.</summary>
    public void FetchPotions()
    {
        ShowPotionCrafting();
        for (int i = 0; i < Slots.Count; i++) ClaimSlot(i);
    }

    /// <summary>The price of finishing now: every interval that is begun is paid for. None unless the slot is brewing.</summary>
    public InventoryItemQuantity? GetSkipCost(int slotIndex)
    {
        if (Slots[slotIndex].Deadline - _timeService.Now is not { Ticks: > 0 } remaining) return null;

        int intervals = (int)MathF.Ceiling((float)remaining.TotalSeconds / Math.Max(1, _config.PotionSkipInterval));
        var price = _config.PotionSkipIntervalCost;
        return price with { Quantity = _skipCostOverride ?? int.CreateSaturating((long)price.Quantity * intervals) };
    }

    public void SkipTimer(int slotIndex)
    {
        if (GetSkipCost(slotIndex) is not { } cost || !_inventoryService.RemoveItem(cost, updateSave: false)) return;

        Slots[slotIndex].Deadline = _timeService.Now;
        PublishAndSaveSlots();
    }

    public void UnlockSlot(int slotIndex)
    {
        if (!Slots[slotIndex].Locked || !_inventoryService.RemoveItem(_config.SlotUnlockCosts![slotIndex], updateSave: false)) return;

        Slots[slotIndex].Locked = false;
        PublishAndSaveSlots();
    }

    /// <summary>For lessons: every skip costs this many until none is given. It is not saved.</summary>
    public void OverrideSkipCost(int? cost) => _skipCostOverride = cost;

    /// <summary>The lab's badge: the number of ready brews, or else a call to brew. Hidden during a lesson.</summary>
    public Observable<CtaModel> ObserveCtaModel()
    {
        var readyCount = WhileBrewing().Select(_ => CountReady()).DistinctUntilChanged();
        var inLesson = _ftueService.ObserveInTutorial();
        return readyCount.CombineLatest(inLesson, _craftingSlots, _unlockedRecipes, _inventoryService.ObserveItemChange(),
            (ready, lesson, _, recipes, _) =>
                lesson ? new CtaModel() : ready > 0 ? new CtaModel(ready) : new CtaModel(recipes.Keys.Any(CanBrew)));
    }

    public List<NotificationInstance> ScheduleNotifications() =>
    [
        .. Slots.Select(slot => slot.Deadline - _timeService.Now ?? TimeSpan.Zero).Where(wait => wait > TimeSpan.Zero).Select(wait =>
            new NotificationInstance(null, "Potion Ready!", "Your potion has finished brewing in the Lab!", (int)wait.TotalSeconds)),
    ];

    public void Dispose() => _disposables.Dispose();

    /// <summary>Slots that remain keep their brews.</summary>
    private void Configure(PotionCraftingConfig config)
    {
        _config = config;
        var costs = config.SlotUnlockCosts ?? [];
        while (Slots.Count < costs.Length) Slots.Add(new PotionCraftingSlot { Locked = true });
        Slots.RemoveRange(costs.Length, Slots.Count - costs.Length);
        for (int i = 0; i < costs.Length; i++) Slots[i].Locked &= costs[i].Quantity > 0;
        _craftingSlots.Value = Slots;
    }

    /// <summary>No brew takes longer than it did when it began.</summary>
    private void ShortenBrews()
    {
        var now = _timeService.Now;
        foreach (var slot in Slots.FindAll(slot => slot.StartTime > now))
            (slot.StartTime, slot.Deadline) = (now, now + (slot.Deadline - slot.StartTime));
        _craftingSlots.Value = Slots;
    }

    /// <summary>Tells at every change of the slots, and in every frame for as long as one of them holds a brew.</summary>
    private Observable<Unit> WhileBrewing() => _craftingSlots
        .Select(static slots => slots.Exists(slot => slot.Deadline != null) ? Observable.EveryUpdate() : Observable.Empty<Unit>())
        .Select(static frames => frames.Prepend(Unit.Default))
        .Switch();

    private bool IsReady(PotionCraftingSlot slot) => slot.Deadline <= _timeService.Now;

    private int CountReady()
    {
        int count = 0;
        foreach (var slot in Slots)
            if (IsReady(slot)) count++;
        return count;
    }

    private bool CanBrew(PotionRecipe recipe) => Slots.Exists(slot => slot.IsIdle) && _inventoryService.HasItems(GetPotionCost(recipe));

    private void PublishAndSaveSlots()
    {
        _craftingSlots.Value = Slots;
        _saveService.Save();
    }
}
