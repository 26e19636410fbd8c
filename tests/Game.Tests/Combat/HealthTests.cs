/*
 * Pins down the arithmetic and the rules of ModifyHealth, along with how attacks are rolled and
 * how health changes over time. Each test builds its own Skirmish and takes a bystander from it,
 * usually with 1000 health, so no state is shared between tests. Blows are mostly passed straight
 * to ModifyHealth with no attacker, and both the returned change and the fighter itself are
 * checked, since the two can differ. Where luck matters, a ScriptedRandom supplies the rolls;
 * where time matters, fight.For lets it pass.
 */
using R3;
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Game.Tests.Combat;

public class HealthTests
{
    /// <summary>
    /// The shield pays in raw points before defence is applied: in the second row 50 - 30 leaves
    /// 20, not 35. Healing passes by both, so 50 stays 50 uncapped at a defence of 100, and only
    /// the cap at 1000 cuts it to 20 from 980.
    /// </summary>
    [Theory]
    //          change health shield defence | change uncapped shield left
    [InlineData(-30, 1000, 20, 100, -5, -5, 0)] // the shield soaks first, then defence halves the rest
    [InlineData(-30, 1000, 50, 100, 0, 0, 20)]
    [InlineData(-30, 1000, 0, 0, -30, -30, 0)]
    [InlineData(-30, 10, 0, 0, -10, -30, 0)] // nobody falls below nothing
    [InlineData(50, 980, 5, 100, 20, 50, 5)] // nor rises above full
    [InlineData(50, 1000, 0, 0, 0, 50, 0)]
    [InlineData(0, 500, 5, 0, 0, 0, 5)]
    public void Blows_and_heals_change_health(float change, float health, float shield, float defence, float delta, float uncapped,
        float shieldLeft)
    {
        using var fight = new Skirmish();
        var fighter = fight.Bystander();
        fighter.DebugSetBaseStat(Stat.Defense, defence);
        fighter.SetHealth(health);
        fighter.ModifyShield(shield);

        var told = fighter.ModifyHealth(new HealthChangedSource(null, change))!;
        // Health must move by exactly the reported Delta; UncappedDelta keeps what the limits cut
        // off, such as -30 against the 10 that were there.
        Assert.Equal((delta, uncapped, shieldLeft, health + delta), (told.Delta, told.UncappedDelta, fighter.Shield, fighter.Health));
    }

    /// <summary>
    /// All factors for the target's element are multiplied, and the verdict follows from the
    /// product: 2 * 1.5 turns -10 into -30 and is effective, while 2 * 0.5 makes 1 and counts as
    /// neither.
    /// </summary>
    [Theory]
    [InlineData(new float[] { 2, 1.5f }, -30, DamageTypeResult.Effective)]
    [InlineData(new float[] { 0.5f }, -5, DamageTypeResult.Ineffective)]
    [InlineData(new float[] { 2, 0.5f }, -10, DamageTypeResult.None)]
    [InlineData(new float[0], -10, DamageTypeResult.None)]
    public void Elements_make_blows_harder_or_softer(float[] factors, float delta, DamageTypeResult result)
    {
        using var fight = new Skirmish();
        ElementalType fire = new(), wood = new(), stone = new();
        // The entry for stone is a decoy. The fighter is of wood, so if it were counted, the row
        // without factors would give -90 instead of -10.
        fire.DamageModifiers = [new()
            { Type = stone, Modifier = 9 }, .. factors.Select(factor => new ElementalTypeModifier { Type = wood, Modifier = factor })];
        var fighter = fight.Bystander();
        fighter.SetType(wood);

        var told = fighter.ModifyHealth(new HealthChangedSource(null, -10) { DamageType = fire })!;
        Assert.Equal((delta, result), (told.Delta, told.DamageTypeResult));
    }

    [Fact]
    public void A_block_stops_one_plain_attack_and_nothing_else()
    {
        using var fight = new Skirmish();
        var fighter = fight.Bystander();
        fighter.ModifyAttackBlocks(1);
        fighter.ModifyShield(5);

        // Neither an ability nor a blow without a type may use up the block; each takes one point
        // of shield instead, which leaves 3 of 5.
        Assert.False(fighter.ModifyHealth(new HealthChangedSource(null, -1) { AbilityType = AbilityType.PhysicalAbility })!.Blocked);
        Assert.False(fighter.ModifyHealth(new HealthChangedSource(null, -1))!.Blocked);
        // The block comes before the shield, so 99 harm costs neither shield nor health, only the
        // block. The same blow again therefore gets through.
        Assert.True(fighter.ModifyHealth(new HealthChangedSource(null, -99) { AbilityType = AbilityType.BasicAttack })!.Blocked);
        Assert.Equal((1000, 3, 0), (fighter.Health, fighter.Shield, fighter.AttackBlocks));
        Assert.False(fighter.ModifyHealth(new HealthChangedSource(null, -99) { AbilityType = AbilityType.BasicAttack })!.Blocked);
    }

    [Fact]
    public void Who_dodges_or_cannot_die_loses_the_shield_alone()
    {
        using var fight = new Skirmish();
        using var luck = new ScriptedRandom(0);
        var sheet = Skirmish.Sheet();
        var fighter = fight.Bystander(sheet);
        Assert.False(fighter.ModifyHealth(new HealthChangedSource(null, -10))!.Dodged);

        // Changed after the fighter was made from this sheet, and it still takes effect, so the
        // fighter has to keep reading the sheet.
        sheet.BaseEvasion = 1;
        fighter.ModifyShield(5);
        var told = fighter.ModifyHealth(new HealthChangedSource(null, -10))!;
        // The 990 comes from the first blow, which was not dodged. This one costs just the 5
        // points of shield.
        Assert.Equal((true, 0, 0, 990), (told.Dodged, told.Delta, fighter.Shield, fighter.Health));
        Assert.Equal(-10, fighter.ModifyHealth(new HealthChangedSource(null, -10) { IgnoreEvasion = true })!.Delta);

        fighter.AddStatModifier(Stat.Immortal, 1, isMultiplier: false, modifyBase: false);
        fighter.ModifyShield(5);
        // After the shield 5 harm would be left, but an immortal fighter reports and loses none of
        // it.
        Assert.Equal(0, fighter.ModifyHealth(new HealthChangedSource(null, -10) { IgnoreEvasion = true })!.Delta);
        Assert.Equal((0, 980), (fighter.Shield, fighter.Health));
    }

    /// <summary>
    /// The two switches report differently: ignored harm is still told in full though health stays
    /// put, while ignored healing is told as 0.
    /// </summary>
    [Fact]
    public void The_invincible_are_told_what_they_would_have_lost()
    {
        using var fight = new Skirmish();
        var fighter = fight.Bystander();
        fighter.IgnoreDamage = true;
        Assert.Equal(-10, fighter.ModifyHealth(new HealthChangedSource(null, -10))!.Delta);
        Assert.Equal(1000, fighter.Health);

        // Away from full health, so that the 0 below cannot come from the upper limit.
        fighter.SetHealth(500);
        fighter.IgnoreHeal = true;
        Assert.Equal(0, fighter.ModifyHealth(new HealthChangedSource(null, 10))!.Delta);
    }

    [Fact]
    public void The_dead_answer_only_to_what_brings_them_back()
    {
        using var fight = new Skirmish();
        var fighter = fight.Bystander();
        int told = 0, resurrected = -1; // a newcomer is told at once
        using var changes = fighter.OnHealthChanged.Subscribe(_ => told++);
        using var returns = fighter.OnResurrected.Subscribe(_ => resurrected++);
        fighter.ModifyHealth(new HealthChangedSource(null, -1000));
        Assert.True(fighter.IsDead);

        // Healing without Resurrect gives null for the dead, and no subscriber hears of it: the
        // count stays at the one fatal blow.
        Assert.Null(fighter.ModifyHealth(new HealthChangedSource(null, 50)));
        Assert.Equal((1, 0), (told, resurrected));
        Assert.Equal(100, fighter.ModifyHealth(new HealthChangedSource(null, 100) { Resurrect = true })!.Delta);
        Assert.Equal((2, 1, 100), (told, resurrected, fighter.Health));
    }

    /// <summary>
    /// The first roll spreads the attack of 100 by a tenth either way, so 0 gives 90 and 1 gives
    /// 110. The bonus of 5 is added before a critical hit doubles the sum, as in (100 + 5) * 2, and
    /// the multiplier of 2 comes on top: 420 in the third row. Chances of 0.1 + 0.1 make 0.5 an
    /// ordinary hit and 0.1 a critical one; 0.95 is beyond the accuracy of 0.9 and misses.
    /// </summary>
    [Theory]
    //          roll, critical, accuracy | blow
    [InlineData(0, 0.5, 0, -90 - 5)]
    [InlineData(1, 0.5, 0, -110 - 5)]
    [InlineData(0.5, 0.1, 0, (-100 - 5) * 2)]
    [InlineData(0.5, 0.5, 0.95, 0)]
    public void An_attack_has_its_luck(double roll, double critical, double accuracy, float blow)
    {
        using var fight = new Skirmish();
        var fighter = fight.Bystander(
            new StatsConfig { BaseAttack = 100, AttackVariance = 0.1f, BaseCritChance = 0.1f, BaseCritRate = 2, BaseAccuracy = 0.9f });
        fighter.AddStatModifier(Stat.DamageBonus, 5, isMultiplier: false, modifyBase: false);

        // The values are handed out in the order in which GenerateAttack draws them, so a change
        // of that order there breaks these rows.
        using var luck = new ScriptedRandom(roll, critical, accuracy);
        var attack = fighter.GenerateAttack(damageMultiplier: 2, extraCritChance: 0.1f);
        Assert.Equal((blow * 2, MathF.Abs(blow * 2)), (attack.Delta, attack.ThreatValue),
            (a, b) => MathF.Abs(a.Item1 - b.Item1) < 0.01f && MathF.Abs(a.Item2 - b.Item2) < 0.01f);
        Assert.Equal((blow == 0, critical < 0.2, fighter), (attack.Missed, attack.Crit, attack.Entity));
    }

    [Fact]
    public void Healing_and_harm_over_time_keep_the_common_rhythm()
    {
        using var fight = new Skirmish();
        var fighter = fight.Bystander();
        fighter.SetHealth(500);
        var regeneration = fighter.AddStatModifier(Stat.HealthRegen, 10, isMultiplier: false, modifyBase: false);
        // A little over two seconds holds two ticks of 10 and keeps the check clear of the moment
        // of a tick.
        fight.For(seconds: 2.1f);
        Assert.Equal(520, fighter.Health);

        var config = fight.Get<IConfigService>();
        config.UpsertConfig(new CombatConfig { GlobalHealthTickRate = 0.5f });
        // At half a second per tick, 1.1 seconds hold two more ticks. Had the old rhythm gone on
        // beside the new one, health would be above 540.
        fight.For(seconds: 1.1f);
        Assert.Equal(540, fighter.Health); // and not in both rhythms at once

        // Regeneration has to go first, or its 10 would blur the single tick of 100 that fits into
        // 0.6 seconds.
        fighter.RemoveStatModifier(Stat.HealthRegen, regeneration);
        fighter.AddStatModifier(Stat.Dot, 100, isMultiplier: false, modifyBase: false);
        fight.For(seconds: 0.6f);
        Assert.Equal(440, fighter.Health);
    }

    [Fact]
    public void A_training_dummy_is_soon_as_good_as_new()
    {
        using var fight = new Skirmish();
        var dummy = fight.Bystander();
        dummy.Object.Add<TrainingDummy>();
        fight.For(seconds: 1.1f);
        dummy.ModifyHealth(new HealthChangedSource(null, -990));
        var shown = new List<bool>();
        // Subscribed after the blow, so the list holds only the recovery. It must be one single
        // change, and one that asks for no text to be drawn.
        using var changes = dummy.OnHealthChanged.Subscribe(change => shown.Add(change.Source.DrawText));

        fight.For(seconds: 5);
        Assert.Equal(1000, dummy.Health);
        Assert.Equal([false], shown);
    }
}
