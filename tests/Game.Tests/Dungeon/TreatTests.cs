/*
 * Gives treats to the heroes of a quiet fight and measures what changes in their cards, stats and
 * mana. xUnit builds a new instance for each test, so the constructor readies a fight of its own
 * and Dispose ends it. Share hands a treat to the whole party, while Enjoy on one hero shows who
 * profits; then a test spends cards, presses their keys or fells foes and lets a moment pass
 * before it looks. Foe puts up a disarmed target, and Begin starts another encounter where an
 * effect has to return.
 */
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Stats;
using Talvik.StatusEffects;
using Talvik.Treats;

namespace Game.Tests.Dungeon;

/// <summary>What some treats let heroes do in each fight that follows. Their cards promise it.</summary>
public sealed class TreatTests : IDisposable
{
    private readonly QuietFight _fight = new();

    public TreatTests() => _fight.GetReady();

    /// <summary>
    /// Looked up anew at each read, so a test sees the card that the set holds at that moment.
    /// </summary>
    private Ability Tea => _fight.Odell.AbilitySet.UsualCard!;
    private Ability DoorSlam => _fight.Bruna.AbilitySet.UsualCard!;

    public void Dispose() => _fight.Dispose();

    [Fact]
    public void Happy_hour_makes_cards_free_as_each_fight_begins_and_not_for_long()
    {
        float usual = Tea.ManaCost;
        Share("happy-hour");
        _fight.Play.For(6);
        for (int fight = 0; fight < 2; fight++)
        {
            Begin();
            // After 0.2 seconds both cards are free, after 5.7 Tea has its usual price back. The
            // second pass shows that a new fight brings the effect again.
            _fight.Play.For(0.2f);
            Assert.Equal((0, 0), (Tea.ManaCost, DoorSlam.ManaCost));
            _fight.Play.For(5.5f);
            Assert.Equal(usual, Tea.ManaCost);
        }
    }

    [Fact]
    public void Who_skipped_lunch_hits_harder_as_long_as_they_are_badly_hurt()
    {
        Share("skipped-lunch");
        var hero = _fight.Bruna.Stats;
        float usual = hero.GetStatValue(Stat.Attack), full = hero.GetMaxHealth();
        // From full health this leaves 60%, where attack must still be usual. The next cut leaves
        // 40%, so the bonus has to set in between the two. The small blows that follow must not
        // add it again: 1.6 twice would be 2.56 times the usual, far above the limit of 1.61.
        hero.Change(-0.4f * full);
        _fight.Play.For(1);
        Assert.Equal(usual, hero.GetStatValue(Stat.Attack), 1);
        hero.Change(-0.2f * full);
        for (int blow = 0; blow < 10; blow++)
        {
            _fight.Play.For(1);
            hero.Change(-1);
            Assert.InRange(hero.GetStatValue(Stat.Attack), usual, 1.61f * usual); // never twice
        }
        _fight.Play.For(0.5f);
        Assert.Equal(1.6f * usual, hero.GetStatValue(Stat.Attack), 1);
        hero.Change(full);
        _fight.Play.For(5);
        Assert.Equal(usual, hero.GetStatValue(Stat.Attack), 1);
    }

    [Fact]
    public void Each_foe_that_a_hero_finishes_fills_the_doggy_bag_once()
    {
        Share("doggy-bag");
        foreach (float expected in (float[])[15, 30])
        {
            var foe = _fight.Foe("dust-bunny");
            // Mana is emptied for the first foe only, so the second has to bring it from 15 to 30.
            if (expected == 15) _fight.Party.ModifyMana(-_fight.Party.Mana);
            foe.Fell(by: _fight.Bruna.Stats);
            _fight.Play.For(0.3f);
            Assert.Equal(expected, _fight.Party.Mana, 1);
        }
    }

    [Fact]
    public void A_burst_of_several_foes_readies_all_cards_of_daredevils()
    {
        Share("daredevil-doughnut");
        foreach (float aside in (float[])[-1, 1])
        {
            Ice(Foe(aside));
        }
        // Tea is spent by hand, so finding it idle later shows that the burst readies the whole
        // party's cards and not just the one behind key 2.
        Tea.Spend();
        _fight.Play.Press("<Keyboard>/2");
        _fight.Play.For(1.5f);
        Assert.Equal((AbilityPhase.Idle, AbilityPhase.Idle), (Tea.Phase, DoorSlam.Phase));
    }

    [Fact]
    public void Fizzy_pop_has_great_tricks_half_full_in_each_fight_and_helps_nobody_without_one()
    {
        var pop = _fight.Play.Asset<Treat>("treats/fizzy-pop");
        Assert.False(pop.Helps(_fight.Odell));
        _fight.Odell.AbilitySet.AddAbility(_fight.Play.Asset<Ability>("abilities/odell/lullaby"));
        Assert.True(pop.Helps(_fight.Odell));
        float usual = Tea.ManaCost;
        _fight.Play.Service<EncounterService>().ClearEvent(); // chests stand where nobody fights
        _fight.Play.For(1);
        _fight.Odell.Enjoy(pop);
        var trick = _fight.Odell.AbilitySet.Supercharge!.ChargeModule;
        for (int fight = 0; fight < 2; fight++)
        {
            _fight.Play.For(0.2f);
            Assert.Equal(0.5f, trick.Progress, 2);
            trick.StartCharging();
            // Begin comes last in the pass: the first pass checks the charge right after the
            // treat, the second after charging was started and a new fight has begun.
            Begin();
        }
        // The price of the treat is a quarter more mana, rounded to a whole number with halves
        // going to the even one: a usual 10 would become 12.5 and then 12.
        Assert.Equal(MathF.Round(1.25f * usual), Tea.ManaCost);
    }

    [Fact]
    public void Whoever_finishes_a_foe_has_their_card_back_for_dessert()
    {
        Share("second-dessert");
        Tea.Spend();
        DoorSlam.Spend();
        // Both cards are spent but Bruna alone is credited with the foe, so hers is ready while
        // Tea goes on cooling down.
        _fight.Foe("dust-bunny").Fell(by: _fight.Bruna.Stats);
        _fight.Play.For(0.3f);
        Assert.Equal((AbilityPhase.Cooldown, AbilityPhase.Idle), (Tea.Phase, DoorSlam.Phase));
    }

    [Fact]
    public void With_chilli_a_card_costs_health_in_place_of_mana_and_fells_nobody()
    {
        Share("dragon-chilli");
        _fight.Party.ModifyMana(-_fight.Party.Mana);
        _fight.Odell.Stats.SetHealth(2);
        // With no mana left, only health can pay. Bruna starts at 0.5 and must end between 0.4 and
        // 0.46, so her card takes 4 to 10 hundredths of her full health.
        _fight.Bruna.Stats.SetHealth(0.5f * _fight.Bruna.Stats.GetMaxHealth());
        Foe();
        _fight.Play.Press("<Keyboard>/2");
        _fight.Play.For(0.2f);
        Assert.Equal(AbilityPhase.Casting, DoorSlam.Phase);
        Assert.InRange(_fight.Bruna.Stats.HealthShare, 0.4f, 0.46f);
        _fight.Play.Press("<Keyboard>/1");
        _fight.Play.For(0.2f);
        Assert.False(_fight.Odell.Stats.IsDead);
    }

    [Fact]
    public void Cards_bring_jelly_to_whoever_plays_them_and_biscuits_to_everybody()
    {
        Share("wobbly-jelly");
        _fight.Odell.Enjoy(_fight.Play.Asset<Treat>("treats/biscuit-tin"));
        _fight.Play.Press("<Keyboard>/1");
        _fight.Play.For(0.5f);
        // Everybody has jelly but Odell alone plays a card, hence three blocks against none. The
        // biscuits are Odell's alone, yet they shield each member by 8% of that member's own
        // maximum.
        Assert.Equal((3, 0), (_fight.Odell.Stats.AttackBlocks, _fight.Bruna.Stats.AttackBlocks));
        Assert.All(_fight.Party.Members, static hero => Assert.Equal(0.08f * hero.Stats.GetMaxHealth(), hero.Stats.Shield, 1));
    }

    [Fact]
    public void Whoever_carries_frozen_peas_ices_foes_by_plain_hits()
    {
        _fight.Bruna.Enjoy(_fight.Play.Asset<Treat>("treats/frozen-peas"));
        var foe = Foe();
        _fight.Play.Until(() => foe.StatusEffects!.HasStatusEffect(_fight.Play.Asset<StatusEffect>("statuses/chilly")), seconds: 4);
    }

    [Fact]
    public void Soup_comes_with_a_tanks_card_for_the_worst_off()
    {
        _fight.Bruna.Enjoy(_fight.Play.Asset<Treat>("treats/chicken-soup"));
        Foe();
        var (worst, full) = (_fight.Odell.Stats, _fight.Odell.Stats.GetMaxHealth());
        worst.SetHealth(0.6f * full);
        _fight.Play.Press("<Keyboard>/2");
        _fight.Play.For(0.5f);
        // From 0.6 to 0.72: the card gives back 12% of Odell's full health.
        Assert.Equal(0.72f, worst.HealthShare, 2);
    }

    [Fact]
    public void A_heros_fall_brings_the_pizza_that_fills_all_mana()
    {
        Share("emergency-pizza");
        Foe();
        _fight.Party.ModifyMana(-_fight.Party.Mana);
        _fight.Odell.Stats.Fell();
        _fight.Play.For(0.3f);
        Assert.Equal(_fight.Party.MaxManaValue, _fight.Party.Mana);
    }

    /// <summary>Cards showed a price of no mana, and players did not see where their health went.</summary>
    [Fact]
    public void Who_pays_with_health_reads_how_much_a_card_will_take()
    {
        _fight.Bruna.Enjoy(_fight.Play.Asset<Treat>("treats/dragon-chilli"));
        Foe();
        _fight.Play.Frame();
        float price = float.Parse(_fight.Play.Ui.Read(_fight.BrunasPanel.Find("price")!));
        _fight.Play.Press("<Keyboard>/2");
        _fight.Play.For(0.5f);
        // The price counts hundredths of full health: a 6 on the panel has to take Bruna from 1 to
        // about 0.94.
        Assert.Equal(price, 100 * (1 - _fight.Bruna.Stats.HealthShare), tolerance: 1);
    }

    private void Share(string treat)
    {
        foreach (var hero in _fight.Party.Members) hero.Enjoy(_fight.Play.Asset<Treat>($"treats/{treat}"));
    }

    private void Begin()
    {
        var rooms = _fight.Play.Service<EncounterService>();
        rooms.ClearEvent();
        // A new config at each call, so that the service gets another encounter and not the one it
        // already has.
        rooms.SetEncounter(new EncounterConfig { Event = new EncounterEvent() }, startNewEncounter: true);
        rooms.TriggerEvent();
    }

    /// <summary>Somebody harmless who lasts.</summary>
    private BaseStats Foe(float aside = 0)
    {
        var foe = _fight.Play.Foe("dust-bunny", _fight.Bruna.Transform.Position + new Vector3(aside, 0, 2), power: 3000);
        // Disarmed, so that no blow of its own disturbs the health, shield or blocks that a test
        // measures.
        foe.Disarm();
        return foe;
    }

    private void Ice(BaseStats foe) => foe.StatusEffects!.AddStatusEffect(
        new StatusEffectConfig(_fight.Play.Asset<StatusEffect>("statuses/chilly"), 1, isMultiplier: true, duration: 9), source: null);
}
