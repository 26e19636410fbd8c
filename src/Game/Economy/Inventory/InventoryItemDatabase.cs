using Talvik.Common.Data;

namespace Talvik.Inventory;

/// <summary>All items and currencies, by id.</summary>
public sealed class InventoryItemDatabase : Database<string, InventoryItemDefinition>
{
    public override string GetKey(InventoryItemDefinition value) => value.Id;
}
