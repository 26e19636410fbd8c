using Talvik.Inventory;
using Talvik.Roster;
using Talvik.SkillTree;
using Talvik.Squad;

namespace Game.Tests;

/// <summary>Short ways to set up and walk through the screens between runs.</summary>
public static class College
{
    public static CharacterConfig Student(this Play play, string id) => play.Service<CharacterService>().CharacterConfig(id)!;

    public static InventoryItemDefinition Item(this Play play, string name) => play.Asset<InventoryItemDefinition>("items/" + name);

    public static int Held(this Play play, string item) => play.Service<InventoryService>().GetItemQuantity(play.Item(item));

    public static void Give(this Play play, string item, int count) =>
        play.Service<InventoryService>().AddItem(new InventoryItemQuantity(play.Item(item), count), updateSave: true);

    /// <summary>The supercharge of each: until then, that is what the college calls for.</summary>
    public static void TeachSquad(this Play play) =>
        play.Service<SquadService>().CurrentSquadCharacters.ForEach(play.Service<SkillTreeService>().LearnSupercharge);

    /// <summary>Clicks, and waits until what opens is at rest.</summary>
    public static void Visit(this Play play, string button, float settle = 0.4f)
    {
        play.Ui.Click(button);
        play.For(settle);
    }
}
