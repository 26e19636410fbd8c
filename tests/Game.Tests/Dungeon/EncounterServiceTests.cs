/*
 * Checks how the encounter service reports rooms and fights. The first test drives the service
 * alone and writes each notification into one list, so that their order across several streams can
 * be compared. The others run it inside a small skirmish, where foes are registered, fall and are
 * removed while time passes.
 */
using Engine.Injection;
using R3;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Game.Tests.Dungeon;

public class EncounterServiceTests
{
    [Fact]
    public void Whoever_hears_of_a_step_finds_all_before_it_done()
    {
        var counters = new ValueTrackerService();
        var service = new EncounterService(counters);
        var (first, second) = (new EncounterConfig { Type = EncounterType.Treasure }, new EncounterConfig());
        var steps = new List<string>();
        // A new subscriber is handed the current value at once. Skipping it leaves only real
        // changes in the list.
        service.CurrentEncounter.Skip(1)
            .Subscribe(room => steps.Add($"in {(room == first ? 1 : 2)}, first is {(service.BaseEncounterValue == first ? 1 : 2)}"));
        service.ObserveEncounterRoomComplete.Subscribe(room =>
            steps.Add($"done {(room == first ? 1 : 2)}, still in {(service.CurrentEncounterValue == first ? 1 : 2)}"));
        service.ObserveEventComplete.Skip(1).Subscribe(complete => steps.Add($"fight over: {complete}"));

        service.SetEncounter(first, startNewEncounter: true);
        service.ClearEvent();
        service.TriggerEvent(); // nobody is there to fight
        service.SetEncounter(second, startNewEncounter: false);

        // The order is the point: a room is reported done while it is still the current one, and
        // the fight's state is reset before the new room is announced. The last entry still says
        // "first is 1", because the second room does not start a new encounter.
        Assert.Equal(["fight over: False", "in 1, first is 1", "fight over: True", "done 1, still in 1", "fight over: False",
            "in 2, first is 1"], steps);
        Assert.False(service.InEvent);
        foreach (string counter in (string[])["completeRoomTreasure", "completeRoomAny"])
        {
            int count = 0;
            // The present count arrives on subscribing. It is 1, as only the first room was
            // completed and the second has just been entered.
            counters.ObserveValue(counter).Subscribe(value => count = value);
            Assert.Equal(1, count);
        }
    }

    [Fact]
    public void Nobody_enters_where_a_room_has_been()
    {
        using var game = new Skirmish();
        var rooms = game.Get<EncounterService>();
        var entrance = game.Foe().Transform;
        rooms.RegisterSpawnPoint(entrance, null);
        Assert.Same(entrance, rooms.SpawnPositionValue);
        entrance.Object.Destroy();
        // Gives the destruction a frame to take effect before the spawn point is asked for again.
        game.Frame();
        Assert.Null(rooms.SpawnPositionValue);
    }

    [Fact]
    public void A_fight_is_won_when_the_last_has_fallen_though_the_boss_fell_long_before()
    {
        using var game = new Skirmish();
        var rooms = game.Get<EncounterService>();
        bool won = false;
        rooms.ObserveEventComplete.Subscribe(complete => won = complete);
        rooms.SetEncounter(new EncounterConfig(), startNewEncounter: true);
        game.Add<CombatEventSpawner>().SetupEvent(new EncounterEvent());
        var boss = game.Foe();
        boss.AddEntityTag(game.Get<Container>().Resolve<EntityTag>("boss"));
        game.Combat.RegisterEncounter(boss);
        // Exists from now on but is registered only after the boss has fallen, so for a while no
        // registered foe is left.
        var helper = game.Foe();
        game.For(0.2f);
        Assert.False(won);

        Fall(boss);
        game.Combat.RegisterEncounter(helper); // comes late
        game.For(0.2f);
        Assert.False(won);

        Fall(helper);
        game.For(0.2f);
        Assert.True(won);

        // Takes the foe's health and then removes it from the active enemies, both of which happen
        // before time runs on.
        void Fall(BaseStats foe)
        {
            foe.ModifyHealth(new HealthChangedSource(null, -9999));
            game.Combat.RemoveActiveEnemy(foe);
        }
    }
}
