/*
 * Sets up the end of a fight and checks whether ThirstyTrigger fires. The first row has low
 * health, a potion and another fight to come, and speaks; each other row changes one of the three
 * and must stay silent.
 */
using R3;
using Talvik.Barks;
using Talvik.Encounters;
using Talvik.Inventory;
using Talvik.Potions;

namespace Game.Tests.Story;

public class ThirstyTriggerTests
{
    [Theory]
    [InlineData(0.2f, true, true, true)]
    [InlineData(1, true, true, false)]
    [InlineData(0.2f, false, true, false)]
    [InlineData(0.2f, true, false, false)]
    public void After_a_fight_somebody_speaks_of_a_potion_only_if_it_will_help_in_the_next(float health, bool hasPotion, bool anotherFollows, bool speaks)
    {
        using var fight = new QuietFight();
        var (rooms, potions) = (fight.Play.Service<EncounterService>(), fight.Play.Service<PotionsService>());
        if (hasPotion) potions.SetPotions([fight.Play.Asset<PotionItemDefinition>("items/potion-health")], triggerSave: false);
        potions.ResetPotionCharges();
        fight.Play.Frame();
        fight.Bruna.Stats.SetHealth(health * fight.Bruna.Stats.GetMaxHealth());
        var fighting = fight.Play.Asset<EncounterConfig>("encounters/first-fight");
        // Reuses the real fight's event but sets the only transition by hand: the same fight
        // again, or an encounter with no event set.
        rooms.SetEncounter(new EncounterConfig { Event = fighting.Event, Transitions = [anotherFollows ? fighting : new EncounterConfig()] }, startNewEncounter: true);
        bool isSaid = false;
        using var watch = new ThirstyTrigger().ObserveTrigger().Subscribe(_ => isSaid = true);
        Assert.False(isSaid);
        rooms.SetEventCompletion(true);
        // No frame is played after the completion, so the trigger has to fire within that call.
        Assert.Equal(speaks, isSaid);
    }
}
