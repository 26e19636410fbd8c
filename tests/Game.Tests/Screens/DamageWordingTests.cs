/*
 * Checks the words that stand over a fighter after a change of health: which text, motion and size
 * DamageWording.Of picks, and whether IsWorthTelling lets them appear at all. The table of cases
 * builds its events by hand through Change, so it needs no running fight. The other tests take
 * fighters from a QuietFight, and the last one gets its events from ModifyHealth, so that lock and
 * shield are judged together with the wording.
 */
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Presentation.Entities;
using Talvik.Screens.CombatHud;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Screens;

public class DamageWordingTests
{
    private static readonly DamageDisplayConfig Config = new DamageDisplayConfig().With("critDmgFontSize", 99);

    /// <summary>
    /// A row holds a label, the event, whether a hero was hit, and the expected text and motion.
    /// The overkill row shows that harm is written uncapped and rounded away from zero: -12.2, of
    /// which -5 was applied, reads "-13". Healing is written as applied: 8 out of 30 reads "+8".
    /// </summary>
    public static TheoryData<string, HealthChangedEvent, bool, string, string?> Changes => new()
    {
        { "overkill", Change(-12.2f, applied: -5), true, "-13", "RegularDamage" },
        { "strong element", Change(-12, result: DamageTypeResult.Effective), false, "12", "EffectiveDamage" },
        { "critical, weak element", Change(-12, new() { Crit = true }, result: DamageTypeResult.Ineffective), false, "12",
            "CriticalDamage" },
        { "great, to a hero", Change(-12, isGreat: true), true, "-12", "RegularDamage" },
        { "great, to a foe", Change(-12, isGreat: true), false, "12", "RegularDamage" },
        { "critical, but blocked", Change(-12, new() { Crit = true }, blocked: true), false, "Block", "AvoidDamage" },
        { "taken by a shield", Change(0, new() { Delta = -12 }), false, "Shield", "AvoidDamage" },
        { "burning", Change(-4, new() { StatusEffect = new StatusEffect() }), true, "-4", "StatusEffect" },
        { "healed", Change(30, new() { Delta = 30 }, applied: 8), true, "+8", "Heal" },
        { "healed in vain", Change(30, new() { Delta = 30 }, applied: 0), true, "", null },
        { "foe healed", Change(30, new() { Delta = 30 }), false, "", null },
    };

    [Theory, MemberData(nameof(Changes))]
    public void A_blow_is_written_by_what_became_of_it(string what, HealthChangedEvent change, bool isPlayer, string text, string? motion)
    {
        var wording = DamageWording.Of(change, isPlayer, Config, default);
        // The label stands on both sides, so it can't fail the comparison but names the row when
        // something else does.
        Assert.Equal((what, text, motion), (what, wording.Text, wording.Motion));
        // Rows without a motion have no text either, so their size is left open. The 99 from
        // Config must reach critical hits and nothing else.
        if (motion != null) Assert.Equal(motion == "CriticalDamage" ? 99 : 10, wording.Size);
    }

    [Fact]
    public void Over_a_fighter_stands_only_what_neither_a_bar_nor_a_banner_tells()
    {
        using var fight = new QuietFight();
        var (chair, other) = (fight.Foe("creaky-chair", ahead: 3), fight.Foe("creaky-chair", ahead: 5));
        var hero = fight.Odell.Stats;
        // The flags follow the order of the calls: the third, a foe struck by another foe, is the
        // one that is told. The hero's cases move a fifth of full health either way.
        Assert.Equal([false, false, true, false, false, false], (bool[])[
            Tells(chair, new() { Delta = -50, AbilityType = AbilityType.MagicalAbility }),
            Tells(chair, new() { Delta = -50, IsCombo = true }),
            Tells(chair, new(other, -50)),
            Tells(hero, new() { Delta = -0.2f * hero.GetMaxHealth() }),
            Tells(hero, new() { Delta = 0.2f * hero.GetMaxHealth() }),
            Tells(hero, new() { Delta = -0.2f * hero.GetMaxHealth() }, took: 0)]); // a shield did, or nobody was hit

        static bool Tells(BaseStats target, HealthChangedSource source, float? took = null) =>
            DamageWording.IsWorthTelling(new HealthChangedEvent { Source = source, Target = target, Delta = took ?? source.Delta });
    }

    /// <summary>Its bar wears a lock, and so do the cards.</summary>
    [Fact]
    public void A_card_against_a_shield_tells_that_and_one_against_what_nothing_hurts_says_nothing()
    {
        using var fight = new QuietFight();
        var knight = fight.Foe("sir-rattle", ahead: 3);
        knight.Held = 1;
        Assert.False(DamageWording.IsWorthTelling(Strike()));
        knight.Held = 0;
        // A shield of a million swallows the 50 whole, so the event has a shield to report and no
        // lost health.
        knight.ModifyShield(1e6f);
        Assert.Equal("Shield", DamageWording.Of(Strike(), isPlayer: false, Config, default).Text);

        HealthChangedEvent Strike() => knight.ModifyHealth(new HealthChangedSource(null, -50)
        {
            AbilityType = AbilityType.PhysicalAbility,
            IgnoreEvasion = true,
        })!;
    }

    /// <summary>
    /// Without a source, one is made that asks for the uncapped amount; without applied, the whole
    /// amount counts as applied. The shield row needs its own source: it asks for -12 while 0 gets
    /// through.
    /// </summary>
    private static HealthChangedEvent Change(float uncapped, HealthChangedSource? source = null, float? applied = null,
        bool blocked = false, bool isGreat = false, DamageTypeResult result = default) => new()
        {
            Source = source ?? new HealthChangedSource(null, uncapped),
            Target = new BaseStats(),
            Delta = applied ?? uncapped,
            UncappedDelta = uncapped,
            Blocked = blocked,
            IsGreatHit = isGreat,
            DamageTypeResult = result,
        };
}
