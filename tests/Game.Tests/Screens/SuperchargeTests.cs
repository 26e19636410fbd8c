/*
 * Plays superchargeable fights and checks what players are told: the trick's name, its number over
 * the foes, and the bar that fills towards it. Foes get a hundredfold maximum health so that they
 * survive and their losses can be counted. PlayGreatTrick brings a fight to the moment just after
 * the trick is called, and tests then deal hits in its name. Expected numbers come from
 * OnHealthChanged, the same changes that the fight reports.
 */
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.Time;

namespace Game.Tests.Screens;

public class SuperchargeTests
{
    [Fact]
    public void A_supercharge_is_named_once_while_the_fight_holds_still_and_then_all_that_it_took_is_one_number_beside_whom_it_struck()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/marlo/encore");
        fight.GetReady();
        BaseStats[] foes = [fight.Foe("creaky-chair"), fight.Foe("creaky-chair", aside: 3), fight.Foe("mop-ghost", ahead: 4)];
        float taken = 0;
        foreach (var foe in foes) foe.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        // Damage arrives as a negative delta, so subtracting it adds up to a positive sum. Plain
        // hits in the same fight are left out.
        using var counting = fight.Play.Service<CombatService>().OnHealthChanged
            .Subscribe(change => taken -= change.IsSuperchargeHit ? change.UncappedDelta : 0);
        var time = fight.Play.Service<TimeService>().TimeScaleFactor;
        // The usual pace is noted before the trick, as the slowing is measured against it and has
        // to end exactly there.
        float pace = time.Value;
        fight.Odell.AbilitySet.Supercharge!.ChargeModule.FullyCharge();
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(0.3f);
        // The name stands in the slip alone; the usual cast line stays empty, so it is not told
        // twice.
        Assert.Equal(("Encore", null, true), (fight.Read("hud/supercharge/slip/words/ability"), fight.Read("hud/cast"), time.Value < pace));
        fight.Play.Service<TimeService>().PauseGame();
        // The pause is longer than the 1.5 seconds that later suffice to end the slowing. If it
        // counted, the pace would already be back when the game resumes.
        fight.Play.For(2);
        fight.Play.Service<TimeService>().ResumeGame();
        Assert.True(time.Value < pace); // a pause takes nothing of it
        fight.Play.For(1.5f);
        Assert.Equal(pace, time.Value);
        Assert.True(taken > 0);
        // The sign shows a rounded number while the sum has fractions, hence the tolerance of 1.
        Assert.Equal(taken, float.Parse(fight.Read("signs/trick/word")!), tolerance: 1);
    }

    /// <summary>Players compare it with the bar, and with what their other cards take.</summary>
    [Fact]
    public void Of_a_boss_players_read_the_health_that_it_has_lost()
    {
        using var fight = new QuietFight();
        var (trick, _) = PlayGreatTrick(fight);
        // The boss joins after the trick has been called, and the hit below is dealt by hand, so
        // the number is about the boss alone.
        var boss = fight.Foe("hall-monitor", aside: 3);
        float lost = 0;
        // Lost is summed here, not UncappedDelta as for common foes: for a boss the number has to
        // match what its bar gives up.
        using var counting = fight.Play.Service<CombatService>().OnHealthChanged
            .Subscribe(change => lost += change.IsSuperchargeHit && change.Target == boss ? change.Lost : 0);
        boss.ModifyHealth(new HealthChangedSource(fight.Odell.Stats, -0.2f * boss.GetMaxHealth()) { Ability = trick, AbilityType = trick.Type });
        fight.Play.Frame();
        // Guards the next line: had no change been counted, the sum would be 0 and the comparison
        // would prove little.
        Assert.InRange(lost, 1, boss.GetMaxHealth());
        // Fractions are rounded up, so a loss of 12.1 reads as 13.
        Assert.Equal($"{MathF.Ceiling(lost)}", fight.Read("signs/trick/word"));
    }

    /// <summary>The page of a hero tells less than half of such a number, and nobody could learn to do it again.</summary>
    [Theory]
    [InlineData(true, "Double!")]
    [InlineData(false, null)]
    public void A_trick_that_strikes_twice_as_hard_says_so_beside_its_name(bool isDoubled, string? news)
    {
        using var fight = new QuietFight();
        var (trick, foes) = PlayGreatTrick(fight);
        // A hit of 1 is enough, because the flag decides about the word and not the size of the
        // blow.
        foes[0].ModifyHealth(new HealthChangedSource(fight.Odell.Stats, -1) { Ability = trick, AbilityType = trick.Type, IsDoubled = isDoubled });
        fight.Play.Frame();
        Assert.Equal(news, fight.Read("hud/supercharge/slip/words/news"));
    }

    /// <summary>A huge number over somebody who was nearly beaten looked like a wasted trick.</summary>
    [Fact]
    public void The_number_stands_beside_whoever_loses_most()
    {
        // The same fight is played twice with the two foes' sides swapped. If the number follows
        // the strong one, it stands clearly further right when that foe is at 3 than at -3.
        Assert.True(PlaceOfNumber(aside: 3) > PlaceOfNumber(aside: -3) + 100);

        static float PlaceOfNumber(float aside)
        {
            using var fight = new QuietFight();
            fight.Deal(fight.Odell, "abilities/marlo/encore");
            fight.GetReady();
            var (strong, weak) = (fight.Foe("creaky-chair", aside: aside), fight.Foe("creaky-chair", aside: -aside));
            foreach (var foe in new[] { weak, strong }) foe.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
            // Health is set after the maximum has been raised, so both shares are of the new
            // maximum: all of it for one foe, a twentieth for the other.
            strong.SetHealth(strong.GetMaxHealth());
            weak.SetHealth(0.05f * weak.GetMaxHealth());
            weak.IgnoreDamage = true; // or a plain hit is the end of it before the trick strikes
            fight.Odell.AbilitySet.Supercharge!.ChargeModule.FullyCharge();
            fight.Play.Press("<Keyboard>/1");
            fight.Play.Until(() => fight.Read("signs/trick/word") != null, seconds: 4);
            fight.Play.For(0.5f);
            return ((UiRect)fight.Play.Ui.Find("signs/trick").Transform).ScreenPosition.X;
        }
    }

    [Fact]
    public void The_number_makes_way_for_the_next_cards()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.Deal(fight.Odell, "abilities/marlo/encore");
        fight.GetReady();
        BaseStats[] foes = [fight.Foe("creaky-chair"), fight.Foe("creaky-chair", aside: 3)];
        foreach (var foe in foes) foe.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        fight.Odell.AbilitySet.Supercharge!.ChargeModule.FullyCharge();
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(1.6f);
        Assert.NotNull(fight.Read("signs/trick/word"));
        fight.Play.Press("<Keyboard>/2");
        // The cast line may be missing at first, and null counts as not yet. A digit in it shows
        // that the next card has brought its own number.
        fight.Play.Until(() => fight.Read("hud/cast")?.Any(char.IsDigit) == true, seconds: 2);
        Assert.Null(fight.Read("signs/trick/word"));
    }

    [Fact]
    public void What_a_press_fills_is_seen_at_once_and_the_bar_follows()
    {
        using var fight = new QuietFight();
        // The list is set by hand, so that the first key plays a plain card that fills the
        // supercharge instead of calling it.
        fight.Odell.AbilitySet.SetActionList([fight.Odell.Config.Attacks[0],
            fight.Play.Asset<Ability>("abilities/pim/unlabelled-flask"), fight.Play.Asset<Ability>("abilities/pim/science-fair")]);
        fight.GetReady();
        var foe = fight.Foe("creaky-chair");
        foe.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        fight.Play.Press("<Keyboard>/1");
        var (gain, fill) = (Part("gain"), Part("fill"));
        fight.Play.Until(() => gain.FillAmount > 0, seconds: 3);
        // The gain shows the new charge ahead of the bar, which still lags behind at this moment.
        Assert.True(fill.FillAmount < gain.FillAmount);
        float gained = gain.FillAmount;
        fight.Play.For(1.5f);
        Assert.Equal(0, gain.FillAmount);
        // The bar has reached at least the mark noted earlier, and the gain, having nothing left
        // to show, is back at zero.
        Assert.True(fill.FillAmount >= gained);

        Image Part(string name) => fight.Play.Ui.Find($"{QuietFight.OdellsPanel}/supercharge/{name}").Get<Image>()!;
    }

    /// <summary>On two foes who bear it.</summary>
    private static (Ability Trick, BaseStats[] Foes) PlayGreatTrick(QuietFight fight)
    {
        fight.Deal(fight.Odell, "abilities/marlo/encore");
        fight.GetReady();
        BaseStats[] foes = [fight.Foe("creaky-chair"), fight.Foe("creaky-chair", aside: 3)];
        foreach (var foe in foes) foe.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        var trick = fight.Odell.AbilitySet.Supercharge!;
        trick.ChargeModule.FullyCharge();
        fight.Play.Press("<Keyboard>/1");
        // Returns while the trick is still being shown, so callers must deal their hits right away
        // for these to count towards it.
        fight.Play.For(0.3f);
        return (trick, foes);
    }
}
