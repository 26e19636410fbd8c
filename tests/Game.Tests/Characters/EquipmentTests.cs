/*
 * Checks that a worn weapon takes its level from the upgrade items in the inventory, and that
 * generated player names depend on chance. The weapon test builds a two-level config, dresses a
 * bystander of a Skirmish with it, and compares attack and visible model after each change.
 */
using Engine.Content;
using Talvik.BehaviourHints;
using Talvik.Equipment;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Stats;

namespace Game.Tests.Characters;

public class EquipmentTests
{
    [Fact]
    public void A_weapon_follows_its_upgrade_items_and_leaves_nothing_behind()
    {
        using var fight = new Skirmish();
        var whetstone = new InventoryItemDefinition { Id = "whetstone" };
        var config = new EquipmentConfig
        {
            UpgradeItemDefinition = whetstone,
            Levels = [Level(10, "chest-wooden"), Level(30, "chest-golden")]
        };
        var hand = fight.Add<PositionHint>().Object;
        var equipment = new EntityEquipment()
            .With("defaultEquipment",
                new[] { new EntityEquipment.EquippedItem { Equipment = new EquipmentInstance().With("config", config) } })
            .With("equipmentTransforms", new[] { new EntityEquipment.EquipmentTransform { Transform = hand.Transform } });
        var hero = fight.Bystander(null, equipment);
        float bare = Skirmish.Sheet().BaseAttack;
        Assert.Equal((bare + 10, "chest-wooden"), Worn());

        // Five whetstones alone lift the weapon from its first level to its second; the bonus of
        // 30 replaces the 10 and is not added to it.
        fight.Get<InventoryService>().AddItem(new InventoryItemQuantity(whetstone, 5), updateSave: false);
        Assert.Equal((bare + 30, "chest-golden"), Worn());
        equipment.EquipItem(null, EquipmentSlot.Weapon);
        Assert.Equal((bare, ""), Worn());

        (float, string) Worn()
        {
            // A frame has to pass before a change is read. Joining the names of all models exposes
            // a leftover one: two at once would read as "chest-woodenchest-golden", and an empty
            // hand as "".
            fight.Frame();
            return (hero.GetStatValue(Stat.Attack), string.Concat(hand.Children.Select(static model => model.Name)));
        }

        EquipmentLevelConfig Level(float attack, string model) => new()
        {
            Model = fight.Get<ContentLibrary>().Get<Template>($"templates/{model}"),
            StatModifications = [new() { StatType = Stat.Attack, Modifier = attack }],
        };
    }

    [Theory]
    [InlineData(0.0, "xXHappyWizard00Xx")]
    [InlineData(0.99, "DarkLeo")]
    public void A_made_up_name_gets_a_suffix_and_a_frame_only_by_luck(double luck, string name)
    {
        // The scripted value replaces chance: 0.0 brings both suffix and frame, 0.99 neither.
        using var chance = new ScriptedRandom(luck);
        Assert.Equal(name, PlayerNameGenerator.Generate());
    }
}
