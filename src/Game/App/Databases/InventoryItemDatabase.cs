using Talvik.Common.Data;
using Talvik.Inventory;

namespace Talvik.Databases;

/// <summary>All items and currencies, by id.</summary>
public sealed class InventoryItemDatabase : Database<string, InventoryItemDefinition>
{
    public override string GetKey(InventoryItemDefinition value) => value.Id;
}
