/*
 * Checks what ability modules do to the health, shield, attack blocks, stats and status effects of
 * those they reach, and how long the caster stays busy with it. Tests build a hero whose ability
 * carries the module in question, cast it, advance the Skirmish by simulated seconds and compare
 * exact numbers. These rest on the fixture's figures: a foe starts with 1000 health and a plain
 * blow takes 100, so 900 means one blow. Where a delay or duration matters, the fight is read
 * shortly before and shortly after it ends.
 */
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Abilities;

public class DamageTests
{
    /// <summary>
    /// StartChannelling is called directly because there is no target to hand over. The ability
    /// must be busy at 0.5 seconds and free at 1.2, on either side of the delay of 1.
    /// </summary>
    [Fact]
    public void A_delayed_blow_takes_its_time_also_without_a_target()
    {
        using var fight = new Skirmish();
        var blow = fight.Hero(default, Make.Ability(onCast: new AbilityRawDamageModule().With("damageDelay", 1f))).Ability();
        blow.StartChannelling(null);
        fight.For(0.5f);
        Assert.Equal(AbilityPhase.InProgress, blow.Phase);
        fight.For(0.7f);
        Assert.NotEqual(AbilityPhase.InProgress, blow.Phase);
    }

    /// <summary>
    /// A hit has 0.9 of the strength of the one before: 100, 90 and 81, which leaves 900, 910 and
    /// 919. The second cast must begin at 100 again, giving 800, 820 and 838; had the weakening
    /// carried on from the stopped cast, all three foes would have kept more.
    /// </summary>
    [Fact]
    public void Each_further_hit_of_a_cast_is_weaker_also_after_one_was_stopped()
    {
        using var fight = new Skirmish();
        BaseStats[] foes = [fight.Foe(new(0, 0, 1)), fight.Foe(new(0, 0, 2)), fight.Foe(new(0, 0, 3))];
        var ability = Make.Ability(recast: 0.1f, onCast: new AbilityDamageModule().With("damageDelay", 0.2f));
        // Sorting by the closest makes the order of hits the order of the foes array, on which the
        // expected numbers depend.
        ability.TargetModule = new AbilityTargetGlobalModule().With("targetType", AbilityTargetType.Enemy).With("maxRange", 10f)
            .With("targetPriortyList", new List<AutoTargetPriority> { AutoTargetPriority.Closest });
        var hero = fight.Hero(default, ability);
        hero.Casts();
        fight.For(0.1f);
        hero.Set().CancelAbilities(cancelledByDeath: false); // who is stopped in mid-swing hits at once
        fight.For(0.2f);
        Assert.Equal([900, 910, 919], foes.Select(foe => foe.Health));
        hero.Casts();
        fight.For(0.5f);
        Assert.Equal([800, 820, 838], foes.Select(foe => foe.Health));
    }

    /// <summary>
    /// The trick's damage is shared by three. A share is 100, but the weakened foe needs only 50,
    /// so the other 50 is split between two foes: 100 + 25 = 125, or 1.25 of an even share. The two
    /// cases put the weak foe first and last in the order of hits, so what it leaves over has to be
    /// known before the first blow falls.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void What_a_great_trick_need_not_spend_on_the_weak_goes_to_the_others_whoever_is_hit_first(int weakest)
    {
        using var fight = new Skirmish();
        BaseStats[] foes = [fight.Foe(new(0, 0, 1)), fight.Foe(new(0, 0, 2)), fight.Foe(new(0, 0, 3))];
        var trick = Make.Ability(recast: 0.1f, type: AbilityType.SuperchargeAbility,
            onCast: new AbilityDamageModule().With("damageMultiplier", 3f).With("sharedBy", 3).With("consecutiveHitMultiplier", 0f));
        trick.TargetModule = new AbilityTargetGlobalModule().With("targetType", AbilityTargetType.Enemy).With("maxRange", 10f)
            .With("targetPriortyList", new List<AutoTargetPriority> { AutoTargetPriority.Closest });
        var hero = fight.Hero(default, trick);
        // The first strike hits three healthy foes and gives the even share to compare with, so it
        // must come before one of them is weakened.
        float even = Strike()[1];
        foes[weakest].SetHealth(50); // half of its share would do
        float[] taken = Strike();
        Assert.True(foes[weakest].IsDead);
        Assert.Equal([1.25f, 1.25f], taken.Where((_, foe) => foe != weakest).Select(lost => MathF.Round(lost / even, 3)));

        // Returns what each foe lost in this strike alone, in the order of foes, so damage from an
        // earlier strike does not matter.
        float[] Strike()
        {
            float[] before = [.. foes.Select(foe => foe.Health)];
            hero.Casts();
            fight.For(0.3f);
            return [.. foes.Select((foe, i) => before[i] - foe.Health)];
        }
    }

    /// <summary>
    /// The hero stands 2 metres from the foe at the given angle from its face. A hit from behind
    /// takes 150 where others take 100. The cases place the edge of the rear arc between 90 and 136
    /// degrees and no closer.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(44, false)]
    [InlineData(90, false)]
    [InlineData(136, true)]
    [InlineData(180, true)]
    public void A_weak_spot_is_hit_from_behind(float degreesFromTheFace, bool critical)
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 0));
        var place = 2 * VectorUtils.AngleToVector3XZ(degreesFromTheFace);
        var hero = fight.Hero(place, Make.Ability(onCast: new AbilityDamageModule().With("useBackWeakSpot", true)));
        hero.Casts(foe);
        fight.For(0.1f);
        Assert.Equal(critical ? 850 : 900, foe.Health);
    }

    /// <summary>
    /// A duration of 2 with a tick each second gives three ticks: at once, after 1 second and after
    /// 2. The range of 5 covers only the foe at 1 metre and not the one at 9. Once they change
    /// places the remaining two ticks must go to the other foe, hence 900 and 800.
    /// </summary>
    [Fact]
    public void Harm_and_help_over_time_find_their_targets_anew()
    {
        using var fight = new Skirmish();
        var (first, second) = (fight.Foe(new(0, 0, 1)), fight.Foe(new(0, 0, 9)));
        var storm = Make.Ability(onCast: new AbilityDamageOverTimeModule().With("damageDuration", 2f).With("damageTickRate", 1f));
        storm.TargetModule = new AbilityTargetGlobalModule().With("targetType", AbilityTargetType.Enemy).With("maxRange", 5f);
        var hero = fight.Hero(default, storm);
        hero.Casts();
        // Half a second lies between the first tick and the second, so exactly one hit has landed
        // when the foes change places.
        fight.For(0.5f);
        (first.Transform.Position, second.Transform.Position) = (second.Transform.Position, first.Transform.Position);
        Assert.Equal(AbilityPhase.InProgress, hero.Ability().Phase);
        fight.For(5);
        Assert.Equal((900, 800, AbilityPhase.Idle), (first.Health, second.Health, hero.Ability().Phase));
    }

    /// <summary>
    /// The foe loses 200, twice a plain blow. That fits a factor halfway between 1 and the given 3
    /// for a hero who goes off with 500 health.
    /// </summary>
    [Fact]
    public void Whoever_goes_off_hits_harder_with_more_health_left_and_dies()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 1));
        var hero = fight.Hero(default, Make.Ability(onCast: new AbilitySelfDestructModule().With("maxHealthDamageMultiplier", 3f)));
        hero.SetHealth(500);
        hero.Casts(foe);
        fight.For(0.1f);
        Assert.Equal((800, true), (foe.Health, hero.IsDead));
    }

    [Fact]
    public void Help_reaches_those_whom_it_can_help()
    {
        using var fight = new Skirmish();
        // Dead targets are let in for every helper, otherwise the fallen friend could not be
        // chosen for the resurrection.
        Ability For(AbilityModule module) =>
            Make.Ability(recast: 0.1f, onCast: module).Target("targetType", AbilityTargetType.Ally).Target("includeDeadTargets", true);
        var friend = fight.Hero(new(0, 0, 1));
        var hero = fight.Hero(default, For(new AbilityHealModule().With("healDelay", 0.2f)), For(new AbilityResurrectionModule()),
            For(new AbilityShieldModule()), For(new AbilityAttackBlockModule().With("attackBlocks", 3)));
        void Cast(int index)
        {
            hero.Ability(index).TryToStartChanneling(friend);
            fight.For(0.5f);
        }

        friend.SetHealth(100);
        Cast(0);
        Assert.Equal(300, friend.Health);
        // A resurrection cast on the living must change nothing. The same ability is used again
        // once the friend has fallen, which the short recast time allows.
        Cast(1);
        Assert.Equal(300, friend.Health);
        friend.SetHealth(0);
        Cast(1);
        Assert.Equal(300, friend.Health);
        Cast(2);
        // The friend already has 2 blocks when the module gives 3. The result must be 3 and not 5,
        // so blocks are raised to the amount and not added up.
        friend.ModifyAttackBlocks(2);
        Cast(3);
        Assert.Equal((200, 3), (friend.Shield, friend.AttackBlocks));
    }

    /// <summary>
    /// Two buffs of 10 on an attack of 100 start one second apart and last 2 seconds each. At 1.5
    /// seconds both count (120), at 2.5 only the later one (110), and at 3.5 neither (100). The
    /// slow lasts 60 seconds, so only the removal can explain its end.
    /// </summary>
    [Fact]
    public void Strength_ends_by_itself_and_status_effects_can_be_washed_off()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 1));
        var slow = new StatusEffect().With("effectingStat", Stat.MoveSpeed).With("statusEffectType", StatusEffectType.Negative);
        var hero = fight.Hero(default,
            Make.Ability(recast: 0.1f, onCast: new AbilityBuffModule().With("modifier", 10f).With("duration", 2f)),
            Make.Ability(onCast: new AbilityStatusEffectModule()
                .With("config", new StatusEffectConfig(slow, 0.5f, isMultiplier: true, duration: 60))),
            Make.Ability(onCast: new AbilityRemoveStatusEffectModule()));
        hero.Casts(foe);
        fight.For(1);
        hero.Casts(foe);
        fight.For(0.5f);
        Assert.Equal(120, foe.GetStatValue(Stat.Attack));
        fight.For(1);
        Assert.Equal(110, foe.GetStatValue(Stat.Attack));
        hero.Casts(foe, 1);
        fight.For(1);
        Assert.Equal((100, true), (foe.GetStatValue(Stat.Attack), foe.StatusEffects!.HasStatusEffect(slow)));
        hero.Casts(foe, 2);
        fight.For(0.1f);
        Assert.False(foe.StatusEffects.HasStatusEffect(slow));
    }

    /// <summary>
    /// The friend is alive, so there is nobody to revive. The cast is still accepted, but after 0.1
    /// seconds it must be in Cooldown and not wait out the heal delay of 2.
    /// </summary>
    [Fact]
    public void A_revival_that_finds_nobody_fallen_does_not_keep_its_caster_busy()
    {
        using var fight = new Skirmish();
        var revival = Make.Ability(onCast: new AbilityResurrectionModule().With("healDelay", 2f));
        var hero = fight.Hero(default, revival.Target("targetType", AbilityTargetType.Ally));

        Assert.True(hero.Ability().TryToStartChanneling(fight.Hero(new(0, 0, 1))));
        fight.For(0.1f);

        Assert.Equal(AbilityPhase.Cooldown, hero.Ability().Phase);
    }

    /// <summary>
    /// Death comes with the cast but removal only about a second after it: at 0.9 the hero is dead
    /// and still there, at 1.2 it is gone.
    /// </summary>
    [Fact]
    public void Who_pays_with_all_their_health_is_removed_a_second_later()
    {
        using var fight = new Skirmish();
        var sacrifice = new AbilitySelfDamageModule().With("currentHealthAsDamage", true).With("destroyIfHealthDropsToZero", true);
        var hero = fight.Hero(default, Make.Ability(onCast: sacrifice));

        hero.Casts(fight.Foe(new(0, 0, 1)));

        fight.For(0.9f);
        Assert.Equal((true, false), (hero.IsDead, hero.IsDestroyed));
        fight.For(0.3f);
        Assert.True(hero.IsDestroyed);
    }
}
