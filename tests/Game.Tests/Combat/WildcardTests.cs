/*
 * Puts things from the wildcards folder among the foes and checks whom they help or harm. A
 * thing's moment is the time in which it has a great blow of its own wound up; AwaitMoment waits
 * for that. A test then plays the first hero's card or lets the time run out, and compares health,
 * loot or the number of living foes. Things are listed last when a fight begins, which is why they
 * are read from the end of Foes. Ordinary foes are often made to ignore damage, since a fight that
 * ends early would take the thing with it.
 */
using Engine.Content;
using Fights;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>Things among the foes, which do what the player's cards make of them.</summary>
public sealed class WildcardTests : ArenaTests
{
    /// <summary>
    /// The same blow is checked from both sides: hit in time, it must hurt both cubs badly; left
    /// alone, it must hurt the heroes and spare the cubs.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Fireworks_go_off_over_the_foes_if_a_striker_hits_them_in_time_and_else_over_the_heroes(bool isHit)
    {
        var fight = Begin(["pim", "bruna"], ["yeti-cub", "yeti-cub", "wildcards/fireworks"], power: 900);
        var (foes, box) = (fight.Foes.Take(2).ToList(), fight.Foes[2]);
        var blow = AwaitBlow();
        Assert.Same(box, blow.AbilitySource.Stats);
        // ToList fixes the numbers now. A lazy query would read health after the blow and compare
        // it with itself.
        var before = foes.Select(static foe => foe.Health).ToList();
        float heroes = fight.Health;
        if (isHit) PressFirstCard();
        Arena.Until(() => blow.Phase != AbilityPhase.Casting, seconds: 8);
        Arena.For(0.6f);
        Assert.Equal(isHit, box.IsDead);
        // A cub that had 200 must end below 150 if the box was hit, and at 150 or more if it was
        // not.
        Assert.All(foes.Zip(before), pair =>
            Assert.True(pair.First.Health < pair.Second * 0.75f == isHit, $"{pair.Second} became {pair.First.Health}"));
        if (!isHit) Assert.True(fight.Health < heroes - 0.1f);
    }

    /// <summary>
    /// The bell is dead in both cases, so only the count of living foes tells them apart: the dust
    /// bunny alone, or the bunny and two that were called.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_bell_calls_more_foes_unless_a_striker_breaks_it(bool isBroken)
    {
        var fight = Begin(["pim", "bruna"], ["dust-bunny", "wildcards/bell"], power: 300);
        // The bunny has to survive eight seconds and more of fighting, as it is part of the final
        // count.
        fight.Foes[0].IgnoreDamage = true;
        Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), seconds: 8);
        Arena.For(1);
        if (isBroken) PressFirstCard();
        Arena.For(7);
        Assert.True(fight.Foes[1].IsDead);
        Assert.Equal(isBroken ? 1 : 3, Combat.AliveEnemies.Count());
    }

    /// <summary>Before its moment and in the middle of it, when it hides behind a shield.</summary>
    [Theory]
    [InlineData("bell")]
    [InlineData("piggy-bank")]
    [InlineData("fireworks")]
    [InlineData("tea-trolley")]
    [InlineData("hourglass")]
    [InlineData("packed-lunch")]
    [InlineData("snoring-drift")]
    [InlineData("money-cactus")]
    public void A_fight_ends_with_its_last_foe_whatever_else_stands_there(string thing)
    {
        foreach (bool isItsMoment in new[] { false, true })
        {
            var fight = Begin(["bruna", "pim"], ["dust-bunny", $"wildcards/{thing}"], power: 300);
            // Keeps the heroes from felling the last foe before the chosen time. Setting its
            // health to zero below still brings it down.
            fight.Foes[0].IgnoreDamage = true;
            // An hourglass has no moment while all cards are ready, so for this thing a hero is
            // made to spend one.
            if (isItsMoment) AwaitMoment(fight.Foes[1], spends: thing == "hourglass" ? fight.Heroes[0] : null);
            else Arena.For(1);
            fight.Foes[0].SetHealth(0);
            Arena.For(0.5f);
            Assert.Empty(Combat.AliveEnemies);
            // Applies only to things that carry loot. Inactive objects are searched too, because
            // the thing may have been switched off by the time the fight is over.
            if (fight.Foes[1].Object.GetBelow<SmashedLoot>(withInactive: true) is { } loot) Assert.NotEmpty(loot.Smashed);
        }
    }

    /// <summary>It said "Readies all cards" to players who had all of them.</summary>
    [Fact]
    public void An_hourglass_waits_until_somebody_misses_a_card()
    {
        var fight = Meet(["bruna", "pim"], "dust-bunny", "wildcards/hourglass");
        fight.Foes[0].IgnoreDamage = true;
        // Fifteen seconds with no card spent must pass without a moment. Only then is a card used
        // up, which shows that the missing card brings it on.
        Throughout(15, () => Assert.DoesNotContain(GreatBlows.FindWoundUp(Combat), blow => blow.AbilitySource.Stats == fight.Foes[1]));
        AwaitMoment(fight.Foes[1], spends: fight.Heroes[0]);
    }

    /// <summary>It heals, soaks or hastens whoever gets at it first.</summary>
    [Theory]
    [InlineData("tea-trolley", true)]
    [InlineData("tea-trolley", false)]
    [InlineData("packed-lunch", true)]
    [InlineData("packed-lunch", false)]
    public void What_heals_goes_to_the_heroes_if_a_striker_smashes_it_and_else_to_a_foe(string thing, bool isSmashed)
    {
        var fight = Begin(["pim", "bruna"], ["dust-bunny", $"wildcards/{thing}"], power: 300);
        BaseStats foe = fight.Foes[0], hero = fight.Heroes[1].Stats;
        // The moment comes first and the health is set afterwards, so both fighters stand at
        // exactly half when the thing is smashed or runs out.
        AwaitMoment(fight.Foes[1]);
        foreach (var fighter in new[] { foe, hero })
        {
            fighter.SetHealth(fighter.GetMaxHealth() * 0.5f);
            fighter.IgnoreDamage = true;
        }
        if (isSmashed) PressFirstCard();
        Arena.Until(() => fight.Foes[1].IsDead, seconds: 10);
        Arena.For(0.5f);
        // From 50 per cent, a rise above 70 counts as healed. Exactly one of the two may get
        // there, which also catches a thing that heals both sides.
        Assert.Equal(isSmashed, hero.HealthShare > 0.7f);
        Assert.Equal(!isSmashed, foe.HealthShare > 0.7f);
    }

    /// <summary>Bursts and flasks strike all around whom they are meant for.</summary>
    [Fact]
    public void Nothing_smashes_a_thing_before_its_moment()
    {
        var cactus = Begin(["pim", "bruna"], ["dust-bunny", "wildcards/money-cactus"], power: 300).Foes[1];
        Arena.For(1);
        Strike();
        // The same strike of 10 is used before and during the moment, so only the timing can
        // explain why the cactus survives the first and falls to the later two.
        Assert.False(cactus.IsDead);
        AwaitMoment(cactus);
        Strike();
        Strike();
        Assert.True(cactus.IsDead);

        void Strike() => cactus.ModifyHealth(new HealthChangedSource { Delta = -10 });
    }

    /// <summary>"Free mana" beside a full bar was worth nothing.</summary>
    [Fact]
    public void Coffee_is_offered_only_to_whoever_has_room_for_its_mana()
    {
        var fight = Begin(["pim", "bruna"], ["dust-bunny", "wildcards/coffee-machine"], power: 300);
        fight.Foes[0].IgnoreDamage = true;
        var party = fight.Heroes[0].OwningParty!;
        // The bar is filled again at each turn because heroes may spend mana during the second
        // that follows. Twelve turns make twelve seconds without an offer.
        for (int second = 0; second < 12; second++)
        {
            party.ModifyMana(party.MaxManaValue);
            Arena.For(1);
            Assert.DoesNotContain(GreatBlows.FindWoundUp(Combat), blow => blow.AbilitySource.Stats == fight.Foes[1]);
        }
        // Takes away four fifths of the maximum, which leaves room for what the machine gives.
        party.ModifyMana(-0.8f * party.MaxManaValue);
        AwaitMoment(fight.Foes[1]);
    }

    /// <summary>
    /// Seconds count from the start of the cactus's moment, not of the fight. Leaving it 0.5 s pays
    /// 50 coins, 5 s pays 200 and 7.5 s pays 400, summed over all the loot it drops.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 50)]
    [InlineData(5, 200)]
    [InlineData(7.5f, 400)]
    public void A_money_cactus_pays_more_the_longer_it_is_left(float seconds, int coins)
    {
        var fight = Begin(["pim", "bruna"], ["dust-bunny", "wildcards/money-cactus"], power: 300);
        fight.Foes[0].IgnoreDamage = true;
        AwaitMoment(fight.Foes[1]);
        Arena.For(seconds);
        PressFirstCard();
        Arena.Until(() => fight.Foes[1].IsDead, seconds: 2);
        Assert.Equal(coins, fight.Foes[1].Object.GetBelow<SmashedLoot>()!.Smashed.Sum(static item => item.Quantity));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_sleeps_in_a_snowdrift_does_good_to_those_who_wait_and_snows_on_all_others(bool isWoken)
    {
        var fight = Begin(["pim", "bruna"], ["dust-bunny", "wildcards/snoring-drift"], power: 300);
        AwaitMoment(fight.Foes[1]);
        // Set after the moment has begun, so that earlier wounds do not count.
        foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth() * 0.6f);
        Arena.For(1.6f); // nobody can have read it before
        if (isWoken) PressFirstCard();
        Arena.Until(() => fight.Foes[1].IsDead, seconds: 5);
        Arena.For(0.3f);
        // Woken, it must bring each hero below 60 per cent. Left asleep, none may be below that;
        // staying at 60 exactly is enough.
        Assert.All(fight.Heroes, hero => Assert.Equal(isWoken, hero.Stats.HealthShare < 0.6f));
    }

    /// <summary>It would be off with the money while heroes only talk.</summary>
    [Fact]
    public void A_piggy_bank_hops_off_in_a_fight_and_not_before()
    {
        var room = new EncounterConfig
        {
            Scene = Arena.Asset<SceneTemplate>("scenes/rooms/crypt/lair"),
            Event = Arena.Asset<EncounterEvent>("fights/first"),
            Wildcard = Arena.Asset<EnemyConfig>("foes/wildcards/piggy-bank"),
            Dialogue = Arena.Asset<DialogueGraph>("dialogues/late-stop"),
        };
        Arena.EnterRun(room, [Arena.Asset<CharacterConfig>("characters/bruna")], first: false, seed: 1);
        // The piggy bank has to be among the enemies before the talk is over, or the long wait
        // below would prove nothing.
        Arena.Until(() => Combat.AllEnemies.Any(static foe => foe.IsThing), seconds: 20);
        var piggy = Combat.AllEnemies.Single(static foe => foe.IsThing);
        Arena.For(20);
        Assert.False(piggy.IsDead);
        // Ends the waiting and starts the fight. The bank must still be there 2 s later and be on
        // its way within another 2 s.
        Arena.Service<EncounterService>().TriggerEvent();
        Arena.For(2);
        Assert.False(IsLeaving());
        Arena.Until(IsLeaving, seconds: 2); // before any foe asks for something

        bool IsLeaving() => GreatBlows.FindWoundUp(Combat).Any(blow => blow.AbilitySource.Stats == piggy);
    }

    /// <param name="spends">They have played their card just now, whenever that is.</param>
    private void AwaitMoment(BaseStats thing, Character? spends = null) => Arena.Until(() =>
    {
        // Runs again at each check, so a hero whose card comes back spends it again and goes on
        // missing one until the thing reacts.
        if (spends?.Own().Phase == AbilityPhase.Idle) spends.Own().Spend();
        return GreatBlows.FindWoundUp(Combat).Any(blow => blow.AbilitySource.Stats == thing);
    }, seconds: 15);
}
