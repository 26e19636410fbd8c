using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Scenes;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Dungeon;

/// <summary>The first room of the Haunted House, played with the real services and templates.</summary>
public class ParlourTests
{
    [Fact]
    public void The_party_goes_on_when_its_first_hero_is_hidden()
    {
        using var play = Play.Scene("dungeon");
        play.For(0.5f);
        Heroes(play)[0].ToggleActive(false);
        play.Until(() => play.Foes().Length > 0, seconds: 15);
    }

    [Fact]
    public void Three_heroes_walk_in_beat_everybody_and_leave_by_the_door()
    {
        using var play = Play.Scene("dungeon");
        var foes = MeetFoes(play);
        Assert.Equal(4, foes.Length);
        float health = Health(foes);
        foreach (var hero in Heroes(play)) hero.Stats.IgnoreDamage = true; // nobody presses their cards

        play.For(3);
        Assert.InRange(Health(foes), 0, health - 1);

        var room = play.Service<EncounterService>();
        bool won = false;
        using var watch = room.ObserveEventComplete.Subscribe(complete => won = complete);
        play.Until(() => won, seconds: 120);
        Assert.All(foes, foe => Assert.True(foe.IsDead));

        WaitAtExit(play);
    }

    [Fact]
    public void A_room_is_not_won_while_the_skullball_of_its_last_foe_rolls_about()
    {
        using var play = Play.Scene("dungeon");
        var (foes, combat) = (MeetFoes(play), play.Service<CombatService>());
        var mimic = combat.CreateEnemy(play.Asset<EnemyConfig>("foes/coffin-mimic"), powerLevel: 100, foes[0].Transform.Position,
            Quaternion.Identity, foes[0].Object.Parent, isActive: true);
        foreach (var foe in foes) foe.SetHealth(0);
        play.For(1);
        mimic.ModifyHealth(new HealthChangedSource(Heroes(play)[0].Stats, -100_000));
        play.For(1);

        Assert.Equal("skullball", Assert.Single(combat.ActiveEnemies).Id);
        Assert.True(play.Service<EncounterService>().InEvent);
        play.Until(() => !play.Service<EncounterService>().InEvent, seconds: 60);
        Assert.Empty(combat.ActiveEnemies);
    }

    [Fact]
    public void A_key_casts_the_ability_of_its_hero_while_everybody_else_slows_down()
    {
        using var play = Play.Scene("dungeon");
        var foes = MeetFoes(play);
        var party = play.Party();
        var doorSlam = party.Members[0].AbilitySet.ActionList[1];
        play.Until(() => party.Members[0].AbilitySet.CanCast(doorSlam) == AbilityAvailabilityState.Ready, seconds: 12);
        float mana = party.Mana;

        play.Press("<Keyboard>/1");
        play.For(0.3f);

        Assert.InRange(party.Mana, mana - 26, mana - 26 + 2 * 4); // hits give some back meanwhile
        Assert.Equal([1, 0.1f, 0.1f], Heroes(play).Select(hero => hero.Stats.GetStatValue(Stat.TimeScale)));
        Assert.All(foes, foe => Assert.Equal(0.1f, foe.GetStatValue(Stat.TimeScale)));

        play.For(0.2f);
        Assert.Contains(foes, foe => foe.GetStatValue(Stat.Stun) > 0);
        Assert.All(foes.Concat(Heroes(play).Select(hero => hero.Stats)), fighter => Assert.Equal(1, fighter.GetStatValue(Stat.TimeScale)));
    }

    [Fact]
    public void Whoever_was_slowed_or_glued_when_the_fight_ended_catches_up()
    {
        using var play = Play.Scene("dungeon");
        var foes = MeetFoes(play);
        var heroes = Heroes(play);
        var fight = play.Service<CombatService>();
        fight.RegisterShowTimeEvent(heroes[0].Stats, heroes[0].AbilitySet.ActionList[1]);
        var glued = play.Asset<StatusEffect>("statuses/glued");
        heroes[2].Stats.StatusEffects!.AddStatusEffect(new StatusEffectConfig(glued, 0, isMultiplier: true, duration: -1), this);
        foreach (var foe in foes) foe.Fell();
        play.For(8); // the caster has cheered and gone on
        fight.ClearShowTime();

        WaitAtExit(play);
    }

    [Fact]
    public void Who_gives_up_in_a_showtime_finds_the_next_run_as_ever()
    {
        using var play = Play.Scene("dungeon");
        MeetFoes(play);
        var caster = Heroes(play)[0];
        play.Until(() => caster.AbilitySet.CanCast(caster.AbilitySet.ActionList[1]) == AbilityAvailabilityState.Ready, seconds: 12);
        play.Press("<Keyboard>/1");
        Assert.NotNull(play.Service<CombatService>().ShowTimeInstance.Ability);

        var scenes = play.Service<SceneLoaderService>();
        scenes.ChangeGameEnvironmentScene("scenes/hub", persistState: true);
        play.Until(() => play.Place.Name == "scenes/hub", seconds: 10);
        play.For(3);
        scenes.ChangeGameEnvironmentScene("scenes/dungeon", persistState: true);
        play.Until(() => play.Place.Name == "scenes/dungeon", seconds: 10);
        var foes = MeetFoes(play);
        Assert.All(foes.Concat(Heroes(play).Select(hero => hero.Stats)), fighter => Assert.Equal(1, fighter.GetStatValue(Stat.TimeScale)));
        play.Problems.Clear(); // nobody has logged in to report to
    }

    [Fact]
    public void A_plain_attack_that_has_just_begun_gives_way_to_a_press()
    {
        using var play = Play.Scene("dungeon");
        MeetFoes(play);
        var abilities = Heroes(play)[0].AbilitySet;
        var doorSlam = abilities.ActionList[1];
        play.Until(() => abilities.CanCast(doorSlam) == AbilityAvailabilityState.Ready, seconds: 12);
        play.Until(abilities.IsCastingAutoAttack, seconds: 5);

        play.Press("<Keyboard>/1");
        Assert.Equal(AbilityPhase.Casting, doorSlam.Phase);
    }

#if !DEBUG // only what is compiled in full spares memory
    [Fact]
    public void A_fight_costs_no_memory_while_nobody_strikes()
    {
        using var play = Play.Scene("dungeon");
        var foes = MeetFoes(play);
        foreach (var fighter in foes.Concat(Heroes(play).Select(hero => hero.Stats))) fighter.IgnoreDamage = true;
        play.For(60);

        var fight = play.Service<CombatService>();
        play.Until(() => GreatBlows.IsAnyWoundUp(fight), seconds: 30); // then signs look at everybody's abilities in each frame
        long least = long.MaxValue;
        for (int i = 0; i < 60; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            play.Frame();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal((4, 0), (fight.ActiveEnemies.Length, least));
    }
#endif

    /// <summary>Everybody stands where they belong, and the fight begins.</summary>
    private static BaseStats[] MeetFoes(Play play)
    {
        var fight = play.Service<CombatService>();
        play.Until(() => fight.ActiveEnemies.Length > 0, seconds: 5);
        return fight.ActiveEnemies;
    }

    private static Character[] Heroes(Play play) => play.Party().Members;

    private static float Health(BaseStats[] fighters) => fighters.Sum(fighter => fighter.Health);

    /// <summary>Everybody stands at the door in single file.</summary>
    private static void WaitAtExit(Play play) => play.Until(() => Heroes(play).Index()
        .All(hero => Vector3.Distance(new Vector3(6 - 2.1f * hero.Index, 0, 0.5f), hero.Item.Transform.Position) < 0.3f), seconds: 8);
}
