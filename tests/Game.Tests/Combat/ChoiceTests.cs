/*
 * Plays arena fights against foes whose great blow can be stopped or healed through, and checks
 * what each answer leaves behind. A test begins a fight, sets health shares, waits until the blow
 * is wound up, and presses the card in a slot or lets auto play choose. Slots follow the order of
 * the named heroes, so slot 0 is the tank and slot 1 the healer wherever both are there. The
 * result is read once the blow is no longer being cast: whether it was called off, whether its
 * maker stands open, and who was healed or shielded.
 */
using Fights;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Settings;

namespace Game.Tests.Combat;

/// <summary>Great blows that take either of two answers.</summary>
public sealed class ChoiceTests : ArenaTests
{
    /// <summary>Each answer brings something that the other does not.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_tank_leaves_the_foe_open_and_a_healer_mends_everybody(int slot, bool isOpen)
    {
        var fight = Begin(["bruna", "odell", "pim"], ["vulture"]);
        var (bruna, foe) = (fight.Heroes[0].Stats, fight.Foes[0]);
        // The wait for the blow may take 40 seconds of fighting, and the foe must outlast it so
        // that its opening can be looked for.
        foe.IgnoreDamage = true;
        bruna.SetHealth(bruna.GetMaxHealth() * 0.3f);
        var blow = AwaitBlow(40, BlowAnswer.Either);
        var answers = Arena.Service<BlowAnswerService>();
        Arena.For(0.3f);
        Assert.Equal((BlowAnswer.Stop, BlowAnswer.Heal), (answers.FindUse(0), answers.FindUse(1)));
        // Health has moved during the wait, so it is set afresh just before the press. The
        // thresholds below count from here: 0.3 must reach 0.45 for bruna, and 0.6 must reach 0.7
        // for pim.
        bruna.SetHealth(bruna.GetMaxHealth() * 0.3f);
        var pim = fight.Heroes[2].Stats;
        pim.SetHealth(pim.GetMaxHealth() * 0.6f);
        Press(slot);
        Arena.Until(() => blow.Phase != AbilityPhase.Casting, seconds: 6);
        Arena.For(1);
        // Slot 0 expects (true, true, false, false): an opening, and both heroes still below their
        // thresholds. Slot 1 expects the reverse after the first value, as the blow is called off
        // either way.
        Assert.Equal((true, isOpen, !isOpen, !isOpen), (blow.WasCalledOff, GreatBlows.FindOpening(foe) != null,
            bruna.HealthShare >= 0.45f, pim.HealthShare >= 0.7f));
    }

    /// <summary>Most of them found the healer's card spent: players pressed what was left.</summary>
    [Fact]
    public void Whoever_is_left_the_choice_has_both_cards_ready()
    {
        var fight = Meet(["bruna", "odell"], "vulture");
        fight.Foes[0].IgnoreDamage = true;
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() * 0.6f);
        Arena.Until(() =>
        {
            // This return has to come before the spending. Cards are used up in every step without
            // such a blow, so those found ready below can't be left over from earlier; spending
            // them after the blow appeared would empty the hands that are checked.
            if (GreatBlows.FindWoundUp(Combat).Any(static blow => GreatBlows.CallOf(blow) == BlowAnswer.Either)) return true;
            foreach (var hero in fight.Heroes) hero.Own().Spend();
            return false;
        }, 40);
        fight.Party.ModifyMana(100);
        Assert.All(fight.Heroes, static hero => Assert.NotNull(hero.ReadyCard));
    }

    /// <summary>In a storm nobody stands open, so a tank's answer brings something else.</summary>
    [Theory]
    [InlineData(0, "Now shields all", true)]
    [InlineData(1, "Now heals all", false)]
    public void In_a_storm_a_tank_shields_everybody_and_a_healer_heals_them(int slot, string gain, bool isShielded)
    {
        var fight = Meet(["bruna", "odell", "pim"], "landlord");
        Weaken(fight.Foes[0], 0.25f);
        Arena.Until(() =>
        {
            // Any blow with just one answer is cancelled, so that the storm stands alone when
            // Single asks for it. The array is taken first because cancelling can change the blows
            // that are being walked through.
            foreach (var other in GreatBlows.FindWoundUp(Combat).Where(static blow => GreatBlows.CallOf(blow) != BlowAnswer.Either).ToArray())
                other.Cancel();
            return GreatBlows.FindWoundUp(Combat).Any(Storm.Has);
        }, 60);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        Arena.For(0.3f);
        Assert.Equal(gain, Arena.Service<CardAdviceService>().Look()[slot].Gain);
        var pim = fight.Heroes[2].Stats;
        // A shield must leave pim below 0.7, and the heal must lift him from 0.6 to at least that,
        // which tells the two answers apart.
        pim.SetHealth(pim.GetMaxHealth() * 0.6f);
        Press(slot);
        AwaitEnd(blow);
        Arena.Frame();
        Assert.Equal((true, isShielded, !isShielded), (blow.WasCalledOff, pim.Shield > 0, pim.HealthShare >= 0.7f));
    }

    /// <summary>Whoever sends a tank, and then heals, had chosen the opening.</summary>
    [Fact]
    public void A_healer_who_comes_after_the_tank_takes_nothing_away()
    {
        var fight = Begin(["bruna", "odell"], ["vulture"]);
        fight.Foes[0].IgnoreDamage = true;
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() * 0.6f);
        var blow = AwaitBlow(40, BlowAnswer.Either);
        Arena.For(0.3f);
        Press(slot: 0);
        // The heal is pressed while the stop is already given. Alone it would leave no opening, as
        // the first test shows for slot 1, so an opening at the end means that the first answer
        // held.
        Press(slot: 1);
        Arena.Until(() => blow.Phase != AbilityPhase.Casting, seconds: 6);
        Arena.Frame();
        Assert.Equal((true, true), (blow.WasCalledOff, GreatBlows.FindOpening(fight.Foes[0]) != null));
    }

    /// <summary>Plain hits would have felled it before anybody could choose.</summary>
    [Theory]
    [InlineData(0.2f, false)]
    [InlineData(0.6f, true)]
    public void A_foe_who_is_about_to_fall_asks_for_nothing(float health, bool asks)
    {
        var fight = Begin(["bruna", "odell"], ["vulture", "vulture"]);
        bool hasAsked = false;
        Throughout(seconds: 15, () =>
        {
            foreach (var foe in fight.Foes) foe.SetHealth(foe.GetMaxHealth() * health); // each bite mends them a little
            // Kept once true, because a blow may be wound up and gone again long before the 15
            // seconds are over.
            hasAsked |= GreatBlows.IsAnyWoundUp(Combat);
        });
        Assert.Equal(asks, hasAsked);
    }

    /// <summary>Then it is a blow like any other, and whoever answers it finds its maker open.</summary>
    [Theory]
    [InlineData("bruna", BlowAnswer.Stop)]
    [InlineData("odell", BlowAnswer.Heal)]
    public void Where_one_of_both_is_missing_it_asks_for_the_other_alone(string hero, BlowAnswer call)
    {
        var fight = Meet([hero, "pim"], "vulture");
        fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth() * 0.6f);
        // No answer is asked for here, so the blow's own call can be checked on the next line.
        var blow = AwaitBlow(40);
        Assert.Equal(call, GreatBlows.CallOf(blow));
        Press(slot: 0);
        AwaitEnd(blow);
        Arena.Frame();
        // Holds for the healer too: a heal leaves its maker open when it was the only answer,
        // though not when it was chosen over a stop.
        Assert.NotNull(GreatBlows.FindOpening(fight.Foes[0]));
    }

    /// <summary>
    /// Bruna at 0.3 makes auto play heal, at 0.9 it stops the blow; the blow is called off in both
    /// cases. No card is pressed here, so the answer can come from auto play alone.
    /// </summary>
    [Theory]
    [InlineData(0.3f, true)]
    [InlineData(0.9f, false)]
    public void Auto_play_heals_whoever_looks_bad_and_stops_the_blow_if_nobody_does(float health, bool heals)
    {
        var fight = Meet(["bruna", "odell"], "vulture");
        var bruna = fight.Heroes[0].Stats;
        bruna.SetHealth(bruna.GetMaxHealth() * health);
        fight.Foes[0].IgnoreDamage = true;
        var blow = AwaitBlow(40, BlowAnswer.Either);
        Arena.Service<SettingsService>().SetAutoPlayActive(true);
        AwaitEnd(blow);
        Assert.Equal((true, heals), (blow.WasCalledOff, GreatBlows.WasHealedByChoice(blow)));
    }
}
