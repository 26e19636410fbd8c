/*
 * Steps whole fights by hand to check fighters who join after the start: the party's summon, and
 * the helpers that foes call. Most tests build a FightGame and a seeded Fight from a Lineup, let
 * time pass with For, Until or Frame, and then look at who stands in the scene. Tests of a summon
 * at work start from Summon, which returns as soon as the cast is accepted. The two on delayed
 * help start from CallForHelp, which uses the smaller Skirmish and returns halfway through a spawn
 * delay. Creatures reads the current GameLoop, so a game must exist before it is read.
 */
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Fights;
using Fights.Players;
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;
using Talvik.Summons;

namespace Game.Tests.Combat;

/// <summary>Summons and reinforcements as they are authored, on a bare floor.</summary>
public class CalledFighterTests
{
    /// <summary>
    /// Searches the scenes anew on each read, so a summon that has left is missing from the next
    /// one. Hold the creature in a local to ask about it later.
    /// </summary>
    private static IReadOnlyList<SummonedEntity> Creatures => GameLoop.Current.Scenes.FindAll<SummonedEntity>();

    [Theory]
    [InlineData("mascot-bear")]
    [InlineData("marching-band-ghost")]
    [InlineData("walking-locker")]
    public void A_summon_strikes_the_marked_foe_cannot_be_hurt_and_leaves_when_its_time_is_up(string name)
    {
        using var game = new FightGame(Play.Content);
        var fight = Summon(game, name);
        var marked = fight.Foes[1];
        // The mark comes only after Summon has cast, so the creature has to heed a tag that is set
        // while the fight runs.
        marked.AddEntityTag(game.Service<EntityTag>("focustarget"));
        game.For(6);
        var creature = Assert.Single(Creatures);
        Assert.Same(marked, creature.Stats.Target());
        Assert.Contains(fight.Foes, static foe => foe.Health < foe.GetMaxHealth());
        // Far more than any health bar here needs to be emptied; the check that it is not dead
        // follows after the showtime.
        creature.Stats.ModifyHealth(new HealthChangedSource(marked, -9999));

        // The ten seconds of showtime pass at a time scale of 0 for the creature. Its stay
        // therefore counts 6 + 7 = 13 s when it must still be there, and 15 s when it must be
        // gone; with the showtime counted it would have left long before.
        game.Service<CombatService>().RegisterShowTimeEvent(null, fight.Party.PartySummonAbility!);
        game.For(10); // a showtime does not count
        Assert.Equal(0, creature.Stats.GetStatValue(Stat.TimeScale));
        game.Service<CombatService>().ClearShowTime();
        game.For(7);
        Assert.False(creature.IsDestroyed || creature.IsDead);
        game.For(2);
        Assert.Empty(Creatures);
    }

    /// <summary>Where no camera stands, the player counts as looking along z.</summary>
    [Fact]
    public void A_summon_appears_beside_the_foremost_foe_and_strikes_at_once()
    {
        using var game = new FightGame(Play.Content);
        // Looking along z, the foe with the smallest Z is the nearest to the player.
        var foremost = Summon(game, "mascot-bear").Foes.MinBy(static foe => foe.Transform.Position.Z)!;
        game.For(1.5f);
        Assert.Same(foremost, Creatures[0].Object.Get<TargetTracker>()!.Target);
        Assert.True(foremost.Health < foremost.GetMaxHealth());
    }

    [Theory]
    [InlineData("mascot-bear")]
    [InlineData("marching-band-ghost")]
    [InlineData("walking-locker")]
    public void A_summon_does_at_once_what_it_has_come_for(string name)
    {
        using var game = new FightGame(Play.Content);
        var fight = Summon(game, name);
        var hero = fight.Heroes[0];
        var card = hero.AbilitySet.UsualCard!;
        // Spent beforehand, so that a full charge at the end shows that it was refilled within
        // these 1.2 s.
        card.Spend();
        game.For(1.2f);
        // Each summon has its own proof: the bear a shield of at least a fifth of the hero's full
        // health, the ghost a stun on all foes at once, and the locker, in the last arm, the
        // hero's spent card ready again.
        Assert.True(name switch
        {
            "mascot-bear" => hero.Stats.Shield >= 0.2f * hero.Stats.GetMaxHealth(),
            "marching-band-ghost" => fight.Foes.All(static foe => foe.GetStatValue(Stat.Stun) > 0),
            _ => card.ChargeModule.IsDone,
        });
        Assert.Contains(fight.Foes, static foe => foe.HealthShare < 0.95f);
    }

    [Fact]
    public void A_great_blow_that_is_about_to_fall_waits_for_the_shields_of_a_bear_who_was_called_in_time()
    {
        using var game = new FightGame(Play.Content);
        // Chosen before the Fight is built, as in Summon, because the party's summon ability is
        // read from that fight below.
        game.Service<SummonService>().SetPlayerSummon(game.Asset<SummonAbility>("summons/mascot-bear"));
        var fight = new Fight(game, new Lineup(["odell"], ["snow-plough"], [], Power: 100), seed: 1);
        var combat = game.Service<CombatService>();
        // Stops at the last moment, with less than 0.1 s of the wind-up left and no shield yet, so
        // the bear can only be in time if the blow waits.
        game.Until(() => GreatBlows.FindWoundUp(combat).Any(static blow => blow.RemainingCharge < 0.1f), seconds: 30);
        Assert.Equal(0, fight.Heroes[0].Stats.Shield);

        fight.Party.PartySummonAbility!.ChargeModule.FullyCharge();
        game.Frame();
        game.Loop.Scenes.FindAll<PlayerController>()[0].TriggerSummon();
        float? shield = null;
        // Reads the shield at the moment of landing. The ??= keeps the first blow's value, so a
        // later one cannot replace it.
        using var watch = GreatBlows.ObserveLanded(combat).Subscribe(_ => shield ??= fight.Heroes[0].Stats.Shield);
        game.Until(() => shield != null, seconds: 3);
        Assert.True(shield > 0);
    }

    /// <summary>A bear stood with its back to the player right where the boss fell.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_summon_is_in_the_picture_of_a_falling_boss_only_if_it_has_struck_the_last_blow(bool hasStruck)
    {
        using var game = new FightGame(Play.Content);
        var fight = Summon(game, "mascot-bear", foe: "sir-rattle");
        game.For(1);
        // The lineup also holds a portrait, so the boss is found by its config; Single fails if
        // not exactly one foe leads.
        var boss = fight.Foes.Single(static foe => EnemyConfig.Of(foe)!.LeadsFight);
        // The same deadly change in both rows; only the one credited with it differs, and that
        // decides whether the bear stays.
        boss.Change(-9999, by: hasStruck ? Creatures[0].Stats : fight.Heroes[0].Stats);
        Assert.True(boss.IsDead);
        game.Frame();
        game.Frame();
        Assert.Equal(hasStruck, Creatures.Count > 0);
    }

    [Fact]
    public void A_summon_that_has_strayed_comes_back_and_leaves_with_the_end_of_the_fight()
    {
        using var game = new FightGame(Play.Content);
        Summon(game, "marching-band-ghost");
        game.For(1);
        var creature = Creatures[0];
        // 18 from the middle, well outside the 12 that it must be back within three seconds later.
        creature.Object.Get<CharacterMovement>()!.WarpTo(new(0, 0, 18));
        game.For(3);
        Assert.InRange(creature.Transform.Position.Length(), 0, 12);
        Assert.Equal(SummonedEntityState.Combat, creature.CurrentStateValue);

        // Ends the encounter while foes may still stand, so the creature has to leave because of
        // the end and not because its time is up.
        game.Service<EncounterService>().SetEventCompletion(true);
        game.For(1);
        Assert.Empty(Creatures);
    }

    [Theory]
    [InlineData("coffin-mimic", "skullball")]
    [InlineData("landlord", "dust-bunny-tired-subtenant dust-bunny-tired-subtenant landlord-savings")]
    public void A_fight_lasts_until_the_reinforcements_have_fallen_too(string foe, string called)
    {
        using var game = new FightGame(Play.Content);
        var fight = new Fight(game, new Lineup(["bruna", "rook", "kez", "pim", "odell"], [foe], [], Power: 85, Charged: true), seed: 1);
        fight.Play(new HandPlay(game, Skill.Good with { Dares = false }), longest: 200); // who falls while dizzy calls nobody
        Assert.True(fight.IsWon);
        // Foes holds the reinforcements behind the first one in the order in which they came, so
        // the landlord's row demands two tenants first and then his savings.
        Assert.Equal(called, string.Join(' ', fight.Foes.Skip(1).Select(static foe => foe.Id)));
    }

    [Fact]
    public void A_boss_who_is_made_dizzy_as_he_calls_for_help_calls_again_but_only_once()
    {
        using var game = new FightGame(Play.Content);
        var fight = new Fight(game, new Lineup(["bruna", "pim", "odell"], ["landlord"], [], Power: 100), seed: 1);
        game.For(1);
        var boss = fight.Foes[0];
        boss.SetHealth(boss.GetMaxHealth() * 0.7f);
        // Dizziness of one second lands in the same moment as the drop to 70% health, before a
        // frame can pass, so it meets the call that this drop brings about.
        boss.StatusEffects!.AddStatusEffect(new StatusEffectConfig(game.Asset<StatusEffect>("statuses/dizzy"), 1, false, duration: 1),
            null);
        fight.Play(new AutoPlay(game), longest: 200);
        // The boss makes one and his helpers three. A second call that also succeeded would push
        // the count above four.
        Assert.Equal(4, fight.Foes.Count); // two tenants, and what they pay with
    }

    [Theory]
    [InlineData("landlord")]
    [InlineData("count-attendance")]
    [InlineData("madame-avalanche")]
    [InlineData("sandmaster")]
    public void The_helpers_of_a_great_boss_do_not_fight_on_without_it(string name)
    {
        using var game = new FightGame(Play.Content);
        var fight = new Fight(game, new Lineup(["bruna", "pim", "odell"], [name], [], Power: 1000), seed: 1);
        game.For(1);
        var (boss, combat) = (fight.Foes[0], game.Service<CombatService>());
        boss.SetHealth(boss.GetMaxHealth() * 0.4f); // its storm would send them away
        // Three alive means the boss and two helpers; felling it earlier would prove nothing about
        // them.
        game.Until(() => combat.AliveEnemies.Count() == 3, seconds: 15);

        boss.SetHealth(0);
        game.For(1.5f);
        Assert.Empty(combat.AliveEnemies);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void Whoever_falls_before_help_has_come_gets_it_only_if_the_dead_can_call(bool canCastOnDeath, int foes)
    {
        using var fight = new Skirmish();
        var (caller, room) = CallForHelp(fight, canCastOnDeath);
        caller.ModifyHealth(new HealthChangedSource(null, -9999));
        // Half a second of the delay is left when the caller dies, so one second is enough for the
        // bunny to come if it still may.
        fight.For(1);
        // The fallen caller still counts below the room: 1 is the caller alone, 2 is the caller
        // and the bunny.
        Assert.Equal(foes, room.GetAllBelow<BaseStats>().Count);
    }

    [Fact]
    public void Reinforcements_wait_while_a_defeat_hides_their_room()
    {
        using var fight = new Skirmish();
        var (_, room) = CallForHelp(fight, canCastOnDeath: false);

        room.Active = false;
        fight.For(2);
        room.Active = true;
        // Only 0.1 s after the room is back, less than the 0.5 s that were left, so the delay must
        // have run out while it was hidden.
        fight.For(0.1f);

        Assert.Equal(2, room.GetAllBelow<BaseStats>().Count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_ring_goes_away_when_its_maker_falls_or_gets_dizzy(bool falls)
    {
        using var game = new FightGame(Play.Content);
        var fight = new Fight(game, new Lineup(["odell"], ["madame-avalanche"], [], Power: 100), seed: 1);
        game.Until(() => game.Loop.Scenes.FindAll<AbilityCircularTelegraph>().Count > 0, seconds: 20);
        var maker = fight.Foes[0];
        if (falls) maker.SetHealth(0);
        else maker.ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, duration: 2);
        game.For(0.7f);
        Assert.Empty(game.Loop.Scenes.FindAll<AbilityVisualEffectSign>());
    }

    /// <summary>A Dust Bunny will be there in half a second.</summary>
    private static (BaseStats Caller, SceneObject Room) CallForHelp(Skirmish fight, bool canCastOnDeath)
    {
        List<EnemySpawnConfig> spawns = [new() { Enemy = fight.Get<ContentLibrary>().Get<EnemyConfig>("foes/dust-bunny"), SpawnDelay = 1 }];
        var call = Make.Ability(onCast: new AbilitySpawnEnemyModule().With("enemySpawns", spawns)).Base("canCastOnDeath", canCastOnDeath);
        var caller = fight.Foe(default, call);
        var room = new SceneObject("room", caller.Object.Scene);
        // The caller is put below a room of its own, where the tests count who has come and which
        // they can hide as a whole.
        caller.Object.SetParent(room);
        // Sets off the module directly, without a cast, so the delay of one second starts here and
        // half of it is over on return.
        caller.Ability().OnCastModules[0].Activate([]);
        fight.For(0.5f);
        return (caller, room);
    }

    /// <summary>The only hero is kept from striking, and from being hurt.</summary>
    private static Fight Summon(FightGame game, string name, string foe = "staring-portrait")
    {
        game.Service<SummonService>().SetPlayerSummon(game.Asset<SummonAbility>($"summons/{name}"));
        var fight = new Fight(game, new Lineup(["odell"], [foe], ["staring-portrait"], Power: 200), seed: 1);
        fight.Heroes[0].Stats.IgnoreDamage = true;
        // With the hero stunned, harm to the foes is the summon's work.
        fight.Heroes[0].Stats.AddStatModifier(Stat.Stun, 1, isMultiplier: false, modifyBase: false);
        var summon = fight.Party.PartySummonAbility!;
        summon.ChargeModule.FullyCharge();
        game.Frame();
        // Asserted here, so that a refused cast fails at its cause and not later for want of a
        // creature.
        Assert.True(fight.Party.PartyAbilitySet.TryAbility(summon, target: null));
        return fight;
    }
}
