/*
 * Puts equipment into a fighter's slots, lets each piece change the fighter's stats and hangs its
 * model on the slot's mount point. Two dictionaries hold the worn pieces and the copied models by
 * slot, and EquipItem renews both before it publishes the change. Once started, the component
 * follows the quantity of the worn weapon's upgrade item and hands each number to UpgradeWeapon as
 * the new level.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Inventory;
using Talvik.Stats;

namespace Talvik.Equipment;

/// <summary>What a fighter wears. The weapon's level follows the number of its upgrade items in the inventory.</summary>
public sealed class EntityEquipment : Behaviour
{
    /// <summary>Worn from the start.</summary>
    [Authored] private EquippedItem[] _defaultEquipment = [];

    /// <summary>Where the model of each slot is shown.</summary>
    [Authored] private EquipmentTransform[] _equipmentTransforms = [];

    [Inject] private readonly InventoryService _inventoryService = null!;

    private readonly Dictionary<EquipmentSlot, EquipmentInstance> _equipment = [];
    private readonly Dictionary<EquipmentSlot, SceneObject> _equipmentModels = [];
    private readonly Event<(EquipmentSlot Slot, EquipmentInstance? Equipment)> _equipmentChanged = new();

    public EntityComponentCache ComponentCache { get; private set; } = null!;

    public Observable<(EquipmentSlot Slot, EquipmentInstance? Equipment)> ObserveEquipmentChanged() => _equipmentChanged;

    /// <param name="equipment">None clears the slot.</param>
    public void EquipItem(EquipmentInstance? equipment, EquipmentSlot slot)
    {
        // The former piece takes back its bonuses before the new one adds its own. With no new
        // piece the slot stays without an entry.
        if (_equipment.Remove(slot, out var former)) former.Unequip();
        if (equipment != null)
        {
            // With three upgrade items in the inventory a weapon starts at level 3. Any other slot
            // gets level 1.
            int level = slot == EquipmentSlot.Weapon ? _inventoryService.GetItemQuantity(equipment.Config.UpgradeItemDefinition) : 1;
            equipment.Equip(ComponentCache.GetCachedComponent<BaseStats>()!, level);
            _equipment[slot] = equipment;
        }
        // Has to follow Equip, because the model is chosen by the level that Equip sets.
        ChangeModel(slot, equipment);
        _equipmentChanged.Publish((slot, equipment));
    }

    protected override void OnCreated()
    {
        // The cache comes first, since EquipItem takes the wearer's stats from it.
        ComponentCache = EntityComponentCache.CreateCache(this);
        foreach (var item in _defaultEquipment) EquipItem(item.Equipment, item.Slot);
    }

    /// <summary>
    /// The default weapon was published before this subscription began, so Prepend supplies it.
    /// Switch lets go of the former weapon's quantity, so that only the worn weapon's items set the
    /// level, and an empty slot yields no levels.
    /// </summary>
    protected override void OnStarted() => Keep(_equipmentChanged
        .Where(static change => change.Slot == EquipmentSlot.Weapon)
        .Select(static change => change.Equipment)
        .Prepend(_equipment.GetValueOrDefault(EquipmentSlot.Weapon))
        .Select(weapon =>
            weapon == null ? Observable.Empty<int>() : _inventoryService.ObserveItemQuantity(weapon.Config.UpgradeItemDefinition))
        .Switch()
        .Subscribe(UpgradeWeapon));

    private void UpgradeWeapon(int level)
    {
        // A quantity equal to the level that EquipItem has set needs no work, and the model is not
        // copied again.
        if (!_equipment.TryGetValue(EquipmentSlot.Weapon, out var weapon) || weapon.CurrentLevel == level) return;
        weapon.Upgrade(level);
        ChangeModel(EquipmentSlot.Weapon, weapon);
    }

    private void ChangeModel(EquipmentSlot slot, EquipmentInstance? equipment)
    {
        // The old model goes even if the new level has none. Without a mount point for the slot
        // nothing is shown, though the bonuses still count.
        if (_equipmentModels.Remove(slot, out var shown)) shown.Destroy();
        if (equipment?.Model is { } model && Array.Find(_equipmentTransforms, mount => mount.Slot == slot)?.Transform is { } point)
            _equipmentModels[slot] = model.Root.Copy(point.Object);
    }

    public sealed class EquippedItem
    {
        public EquipmentSlot Slot;
        public EquipmentInstance? Equipment;
    }

    public sealed class EquipmentTransform
    {
        public EquipmentSlot Slot;
        public Transform? Transform;
    }
}
