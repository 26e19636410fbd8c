namespace Talvik.Chests;

/// <summary>What the run has gathered so far.</summary>
public sealed class CurrentDungeonLootScreenModel
{
    public List<LootEntryModel> CurrentLoot = [];
    public Action? DismissClicked;
}
