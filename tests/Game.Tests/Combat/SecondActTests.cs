/*
 * Checks what bosses and some lesser foes do once their health has dropped to 0.7: a castle held
 * up by hands, heroes buried under loads, and a roll call that wants cards played. The tests
 * weaken the foe, wait until a sign of the second act shows, such as three living enemies, a
 * shield, a load or a status, and then act as a player would or leave it alone. Helpers and heaps
 * count among the living enemies, so that number tells when the act has begun and when it is
 * cleared away.
 */
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.StatusEffects;

namespace Game.Tests.Combat;

/// <summary>What great bosses of the later realms do to the room once a quarter of their health is gone.</summary>
public sealed class SecondActTests : ArenaTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_sandmasters_castle_falls_with_either_hand_that_holds_it_up(bool isBroken)
    {
        var fight = Begin(["bruna", "pim", "odell"], ["sandmaster"], power: 340);
        var foe = fight.Foes[0];
        // The case in which no hand is broken needs both hands alive until the castle is done, so
        // the heroes are disarmed first.
        foreach (var hero in fight.Heroes) hero.Stats.Disarm();
        Weaken(foe, 0.7f);
        // Three are the sandmaster and his two hands.
        Arena.Until(() => Combat.AliveEnemies.Count() == 3, seconds: 20);
        // The hands may be winding up blows of their own, so the castle is picked by whose blow it
        // is.
        var castle = GreatBlows.FindWoundUp(Combat).Single(blow => blow.AbilitySource.Stats == foe);
        if (isBroken) Combat.AliveEnemies.First(hand => hand != foe).SetHealth(0);
        Arena.Until(() => castle.Phase != AbilityPhase.Casting, seconds: 10);
        // Only a fallen hand calls the castle off. Left alone, it ends its casting by itself.
        Assert.Equal(isBroken, castle.WasCalledOff);
    }

    /// <summary>
    /// Players are asked about a hand's ring first. They must not think that the castle is gone, nor need a second card for it.
    /// </summary>
    [Fact]
    public void The_sandmasters_walls_stand_until_one_card_breaks_them()
    {
        var fight = Begin(["pim", "bruna", "odell"], ["sandmaster"], power: 340);
        var foe = fight.Foes[0];
        Weaken(foe, 0.7f);
        Arena.Until(() => foe.Shield > 0, seconds: 20);
        var castle = GreatBlows.FindWoundUp(Combat).Single(blow => blow.AbilitySource.Stats == foe);
        // Looked up while the castle stands, so that the same object can be asked at the end
        // whether it is gone.
        var walls = Arena.Loop.Scenes.FindAll<AbilityCasterSign>().Single(sign => sign.Ability == castle).Object.Find("mark/castle")!;
        // Modules of other kinds give null here and are passed over. The walls must still be seen
        // a second after the effects were made quiet.
        foreach (var module in castle.OnChannelModules) (module as AbilityVisualEffectModule)?.IsQuiet = true;
        Arena.For(1);
        Assert.True(walls.ActiveInScene);
        // Mana and a fresh card make sure that the press cannot fail for want of either, so the
        // result depends on the card alone.
        fight.Party.ModifyMana(100);
        fight.Heroes[0].AbilitySet.UsualCard!.Recharge();
        PressFirstCard();
        AwaitEnd(castle);
        Assert.True(castle.WasCalledOff);
        Arena.For(0.5f);
        Assert.True(walls.IsDestroyed);
    }

    /// <summary>Heaps of a fallen foe once stood for ever, and the fight with them.</summary>
    [Fact]
    public void Whoever_brings_down_a_foe_that_buries_heroes_has_them_out()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["sand-hand/digger"], power: 340);
        foreach (var hero in fight.Heroes) hero.Stats.IgnoreDamage = true;
        Weaken(fight.Foes[0], 0.7f);
        // The digger and two heaps. The heaps are enemies too, which is why none may be left after
        // the digger falls.
        Arena.Until(() => Combat.AliveEnemies.Count() == 3, seconds: 20);
        fight.Foes[0].SetHealth(0);
        Arena.For(0.5f);
        Assert.Empty(Combat.AliveEnemies);
    }

    /// <summary>Lockers fell from nowhere.</summary>
    [Fact]
    public void Whoever_is_about_to_be_buried_stands_in_a_shadow_long_before()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["yeti-cub/builder"], power: 340);
        foreach (var hero in fight.Heroes) hero.Stats.IgnoreDamage = true;
        Weaken(fight.Foes[0], 0.7f);
        Arena.Until(() => Arena.Loop.Scenes.FindAll<FallingLoad>().Count > 0, seconds: 20);
        // Loads are already in the air, yet nobody is buried for 1.5 s: that is the least warning
        // a player gets.
        Throughout(1.5f, () => Assert.DoesNotContain(fight.Heroes, static hero => hero.Load != null));
        // The places are copied into an array before the loads come down, since the search would
        // find other loads or none later.
        Vector3[] shadows = [.. Arena.Loop.Scenes.FindAll<FallingLoad>().Select(static load => load.Transform.Position)];
        string[] warned = [.. fight.Heroes
            .Where(hero => shadows.Any(shadow => Vector3.Distance(shadow, hero.Stats.Transform.Position) < 1)).Select(static hero => hero.ID)];
        Arena.For(0.5f);
        // The names are fixed, so that two empty lists cannot pass as equal below. Pim is left
        // free to dig.
        Assert.Equal(["bruna", "odell"], warned);
        Assert.Equal(warned, fight.Heroes.Where(static hero => hero.Load != null).Select(static hero => hero.ID));
    }

    /// <summary>"Heal!" came while the healer was below, and the player had dug in vain.</summary>
    [Fact]
    public void Nobody_is_asked_for_anything_but_a_shovel_while_heroes_are_buried()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["madame-avalanche"], power: 340);
        MakeHarmless(fight);
        Weaken(fight.Foes[0], 0.7f);
        Arena.Until(IsAnybodyBuried, seconds: 20);
        // Goes frame by frame, because a great blow that was wound up only briefly would slip
        // through a longer step.
        while (IsAnybodyBuried())
        {
            Assert.False(GreatBlows.IsAnyWoundUp(Combat));
            Arena.Frame();
        }
        // Great blows do come once all are free. Otherwise the loop above would also pass for a
        // foe who had none.
        AwaitBlow();

        bool IsAnybodyBuried() => fight.Heroes.Any(static hero => hero.Load != null);
    }

    /// <summary>Players had to choose, and dug out the wrong one while the other was dying.</summary>
    [Fact]
    public void One_card_digs_out_all_who_are_caught_and_runs_to_whoever_has_least_health()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["madame-avalanche"], power: 340);
        MakeHarmless(fight);
        Weaken(fight.Foes[0], 0.7f);
        Arena.Until(() => Combat.AliveEnemies.Count() == 3, seconds: 20);
        Assert.Equal("bruna odell", Held());
        // Bruna is held as well, but Odell now has the least health, so he is the one to run to.
        fight.Heroes[2].Stats.SetHealth(0.3f * fight.Heroes[2].Stats.GetMaxHealth());
        PressFirstCard(); // she is below herself
        Arena.For(0.5f);
        // The press on the buried hero's card must not send Pim off in her stead.
        Assert.Null(fight.Heroes[1].Digs);
        Press(slot: 1);
        Assert.Same(fight.Heroes[2].Load, fight.Heroes[1].Digs);
        Arena.For(0.8f); // players feel that it was their press
        // Both are free after one press, although Pim ran to only one load.
        Assert.Equal("", Held());

        string Held() => string.Join(' ', fight.Heroes.Where(static hero => hero.Stats.IsIncapacitated).Select(static hero => hero.ID));
    }

    /// <summary>
    /// The first name is one whose card stops great blows: to answer costs that card for a while, to keep it costs health.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_the_count_calls_plays_a_card_or_is_marked_absent(bool isPlayed)
    {
        var fight = Begin(["bruna", "pim", "odell"], ["count-attendance"], power: 340);
        var (foe, bruna) = (fight.Foes[0], fight.Heroes[0]);
        foe.Disarm();
        Weaken(foe, 0.7f);
        Arena.Until(() => Has("called"), seconds: 20);
        fight.Party.ModifyMana(100);
        // What the player is told is at stake, as a share of full health, read before the answer
        // can change it. The harm below is summed in the same measure.
        float told = Arena.Service<BlowAnswerService>().FindStake(bruna.Stats), lost = 0;
        // Counts only what the call itself takes, so that other harm in the meantime does not
        // spoil the sum.
        using var harm = Combat.OnHealthChanged.Where(change => change.Target == bruna.Stats && change.Source.Ability?.Name == "Roll Call")
            .Subscribe(change => lost += change.Lost / bruna.Stats.GetMaxHealth());
        if (isPlayed) PressFirstCard();
        Arena.Until(() => !Has("called"), seconds: 4);
        Arena.For(0.2f);
        Assert.Equal((isPlayed, !isPlayed), (Has("present"), Has("absent")));
        Assert.Equal(isPlayed ? 0 : told, lost, tolerance: 0.03);
        // Keeps the comparison above honest: with a stake of 0.02, a loss of 0 would still lie
        // within the tolerance of 0.03.
        Assert.True(told > 0.1);
        // The count goes on to somebody else, whether or not the first one answered.
        Arena.Until(() => fight.Heroes[1..].Any(static hero => hero.Stats.StatusEffects!.ActiveEffectInstancesValue.Any(
            static effect => effect.StatusEffect.AssetName == "statuses/called")), seconds: 4);

        bool Has(string status) => bruna.Stats.StatusEffects!.HasStatusEffect(Arena.Asset<StatusEffect>($"statuses/{status}"));
    }

    /// <summary>Their cards would say so and the opposite.</summary>
    [Fact]
    public void The_count_asks_for_no_patience_while_he_calls_heroes_to_play_their_cards()
    {
        var fight = Meet(["bruna", "pim", "odell"], "count-attendance");
        var foe = fight.Foes[0];
        Weaken(foe, 0.7f);
        Arena.Until(IsAnyCalled, seconds: 20);
        foe.SetHealth(foe.GetMaxHealth() * 0.26f);
        Arena.Until(() =>
        {
            // Blows that want another answer are cancelled at each look, so that they do not keep
            // the trap from coming. The array is needed because cancelling changes what is wound
            // up while the loop goes through it.
            foreach (var other in GreatBlows.FindWoundUp(Combat).Where(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait).ToArray())
                other.Cancel();
            bool isTrapSet = GreatBlows.FindWoundUp(Combat).Any(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait);
            // Checked at each look and not only at the end, so a trap and a call that overlap are
            // caught when they do. The wait ends with the first trap.
            Assert.False(isTrapSet && IsAnyCalled());
            return isTrapSet;
        }, seconds: 20);

        bool IsAnyCalled() =>
            Array.Exists(fight.Heroes, hero => hero.Stats.StatusEffects!.HasStatusEffect(Arena.Asset<StatusEffect>("statuses/called")));
    }

    /// <summary>A call that cannot be answered would only be a blow.</summary>
    [Fact]
    public void The_count_waits_until_somebody_can_answer_him()
    {
        var fight = Begin(["bruna", "pim", "odell"], ["count-attendance"], power: 340);
        var foe = fight.Foes[0];
        foe.Disarm();
        Weaken(foe, 0.7f);
        // With all cards spent, nobody can answer at first, and the call has to wait for one to
        // come back.
        foreach (var hero in fight.Heroes) hero.AbilitySet.UsualCard!.Spend();
        HashSet<string> called = [];
        Throughout(12, () =>
        {
            foreach (var hero in fight.Heroes)
                if (hero.Stats.StatusEffects!.HasStatusEffect(Arena.Asset<StatusEffect>("statuses/called")) && called.Add(hero.ID))
                    Assert.True(hero.AbilitySet.Card!.CanCast(target: null), hero.ID);
        });
        // Without a single call the check above would never have run.
        Assert.NotEmpty(called);
    }
}
