using Engine.Content;
using Talvik.Inventory;
using Talvik.Stats;

namespace Talvik.Equipment;

/// <summary>A piece of equipment, with its look and bonuses at each level.</summary>
public sealed class EquipmentConfig : Asset
{
    [Authored(IsId = true)] public string Id = "";
    public EquipmentSlot Slot;

    /// <summary>The levels from 0. The last one also serves all higher levels.</summary>
    [Authored(Required = true)] public EquipmentLevelConfig[] Levels = [];

    /// <summary>The equipment's level is the number of these that the player owns.</summary>
    [Authored(Required = true)] public InventoryItemDefinition UpgradeItemDefinition = null!;
}

public enum EquipmentSlot
{
    Weapon = 0,
}

public struct EquipmentLevelConfig
{
    /// <summary>A note for authors; the position in the list is what counts.</summary>
    public int Level;

    /// <summary>Shown at the wearer's mount point.</summary>
    public Template? Model;
    public EquipmentStatModification[]? StatModifications;
}

public struct EquipmentStatModification
{
    public Stat StatType;

    /// <summary>Added to the stat's base, or multiplied with it.</summary>
    public float Modifier;
    public bool IsMultiplier;
}
