/*
 * Plays quiet fights to check the summon's gauge: its charge, its words, its hint and the line
 * that tells what the summon did. Each test sets a summon through SummonService first, since
 * without one the gauge is not there, and then reads the interface by path after letting time
 * pass. Abilities made on the spot give known times, while the named summons come from the game's
 * assets.
 */
using Engine.Rendering;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Common.UI;
using Talvik.Encounters;
using Talvik.Summons;

namespace Game.Tests.Screens;

public class SummonGaugeTests
{
    [Fact]
    public void A_full_gauge_calls_attention_to_itself_and_drains_when_the_summon_is_called()
    {
        using var fight = new QuietFight();
        var ui = fight.Play.Ui;
        Assert.Null(ui.TryFind("summon"));
        fight.Play.Service<SummonService>()
            .SetPlayerSummon(Make.Ability<SummonAbility>(castTime: 0.1f, recast: 10, range: 10, AbilityType.MagicalAbility, []));
        // The gauge is full at 2.5 seconds without the word; Ready! is there a second later and
        // gone again after three more. It is an announcement, not a lasting label.
        fight.Play.For(2.5f);
        Assert.Equal("E", ui.Read("summon"));
        Assert.Equal(1, Charge());
        fight.Play.For(1);
        Assert.Equal("E Ready!", ui.Read("summon"));
        fight.Play.For(3);
        Assert.Equal("E", ui.Read("summon"));
        var rooms = fight.Play.Service<EncounterService>();
        // A new encounter announces the full gauge once more, though its charge has not changed.
        rooms.SetEncounter(new EncounterConfig { Event = new EncounterEvent() }, startNewEncounter: true);
        rooms.TriggerEvent();
        fight.Play.For(3.5f);
        Assert.Equal("E Ready!", ui.Read("summon"));

        ui.Click("summon");
        fight.Play.For(0.5f);
        // Half a second after the click the gauge is still on its way down, so it must lie
        // strictly between full and empty.
        Assert.InRange(Charge(), 0.1f, 0.9f);
        Assert.Equal("E", ui.Read("summon"));
        fight.Play.For(5.6f);
        // About 6.1 seconds have passed since the click. Less the cast of 0.1, that is 6 of the 10
        // seconds of recast, or a charge near 0.6.
        Assert.InRange(Charge(), 0.5f, 0.7f);

        float Charge() => ui.Get<Image>("summon/charge").FillAmount;
    }

    [Theory]
    [InlineData("mascot-bear", true, false)]
    [InlineData("marching-band-ghost", false, false)]
    [InlineData("walking-locker", false, true)]
    public void The_gauge_says_when_this_summon_is_worth_most(string name, bool helpsWounded, bool helpsSpent)
    {
        using var fight = new QuietFight();
        fight.Play.Service<SummonService>().SetPlayerSummon(fight.Play.Asset<SummonAbility>($"summons/{name}"));
        fight.GetReady();
        fight.Party.PartySummonAbility!.ChargeModule.FullyCharge();
        // A full charge alone is no reason for the hint while everybody is healthy and has their
        // cards.
        Assert.False(Says());

        foreach (var hero in fight.Party.Members) hero.Stats.SetHealth(hero.Stats.GetMaxHealth() * 0.3f);
        Assert.Equal(helpsWounded, Says());
        // Health is restored before the cards are spent, so that a hint seen now can only come
        // from the spent cards.
        foreach (var hero in fight.Party.Members)
        {
            hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
            hero.AbilitySet.UsualCard!.Spend();
        }
        fight.Play.For(1.2f);
        Assert.Equal(helpsSpent, Says());

        bool Says()
        {
            // Every reading first gives the gauge 0.3 seconds to take up the change made just
            // before it.
            fight.Play.For(0.3f);
            return fight.Read("summon/now") != null;
        }
    }

    /// <summary>Over the fight it hid what had become of a great blow.</summary>
    [Theory]
    [InlineData("mascot-bear")]
    [InlineData("marching-band-ghost")]
    [InlineData("walking-locker")]
    public void What_a_summon_does_for_everybody_is_told_where_nothing_else_stands(string name)
    {
        using var fight = new QuietFight();
        var ui = fight.Play.Ui;
        var summon = fight.Play.Asset<SummonAbility>($"summons/{name}");
        fight.Play.Service<SummonService>().SetPlayerSummon(summon);
        fight.GetReady();
        // The foe must outlast the summon, or the fight could end before the words are read.
        fight.Foe("creaky-chair").IgnoreDamage = true;
        fight.Party.PartySummonAbility!.ChargeModule.FullyCharge();
        fight.Play.For(0.3f);
        ui.Click("summon");
        fight.Play.Until(() => fight.Read("summon-deed") != null, 4);
        fight.Play.For(0.3f);
        Assert.Equal(summon.SummonModule!.FirstDeed, fight.Read("summon-deed"));
        // The charge has just been used, so this press comes too early. It gives a refusal the
        // chance to appear and be compared with the words as well.
        ui.Click("summon");
        fight.Play.For(0.3f);
        var words = AreaOf("summon-deed");
        // Parts that are not on the screen at this moment are passed over; each one that is must
        // share no area with the words.
        foreach (string other in new[] { "summon", "summon/key", "potions", "refusal", "heroes" })
            if (ui.TryFind(other) != null) Assert.True(words.Shared(AreaOf(other)).IsEmpty, other);

        Area AreaOf(string path) => UIUtils.GetScreenRect((UiRect)ui.Find(path).Transform);
    }

    /// <summary>A fight that ends soon after the call gives the charge back, at any moment of the gauge's way down.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.4f)]
    [InlineData(0.9f)]
    [InlineData(1.4f)]
    [InlineData(2.5f)]
    public void A_full_gauge_looks_ready_whenever_its_charge_came(float seconds)
    {
        using var fight = new QuietFight();
        // With a recast of 60 seconds the gauge cannot fill by itself during the test, which lasts
        // at most 7.5 seconds after the click. Only Recharge can make it look ready.
        fight.Play.Service<SummonService>()
            .SetPlayerSummon(Make.Ability<SummonAbility>(castTime: 0.1f, recast: 60, range: 10, AbilityType.MagicalAbility, []));
        var summon = fight.Party.PartySummonAbility!;
        summon.Recharge();
        fight.Play.For(3);
        Assert.False(IsWaiting());
        fight.Play.Ui.Click("summon");
        fight.Play.For(seconds);
        // Even 0.1 seconds after the click it must already look as if it waits, so the last
        // assertion tests a real return.
        Assert.True(IsWaiting());
        summon.Recharge();
        fight.Play.For(5);
        Assert.False(IsWaiting());

        bool IsWaiting() => fight.Play.Ui.Find("summon").Find("waiting")!.ActiveInScene;
    }
}
