/*
 * Pins the arithmetic of changeable stats, first on a bare ModifibleStat and then on a fighter in
 * a Skirmish. The first two tests key their changes by Guid and check the stat after every few
 * steps, so each step builds on the ones before. The others reach the same arithmetic through
 * ranks and levels, timed modifiers and maximum health. Their expected sums rest on a fighter who
 * starts with 10 Attack and 1000 health.
 */
using Talvik.Stats;

namespace Game.Tests.Combat;

public class StatTests
{
    private static readonly Guid First = new(1, 0, 0, new byte[8]), Second = new(2, 0, 0, new byte[8]);

    [Fact]
    public void Changes_count_in_the_order_in_which_they_came()
    {
        var stat = new ModifibleStat(5, null, null);
        stat.AddModification(First, 10, isMultiplier: false, modifyBase: false);
        stat.AddModification(Second, 2, isMultiplier: true, modifyBase: false);
        // (5 + 10) * 2 = 30. The base stays 5, as neither change has modifyBase set.
        Assert.Equal((30, 5), (stat.Value, stat.BaseValue));

        // An update puts the change last even if its amount is the same: 5 * 2 + 10 = 20.
        stat.UpdateModification(First, 10, isMultiplier: false, modifyBase: false);
        Assert.Equal(20, stat.Value);

        stat.RemoveModification(Second);
        // Removing a key that is already gone must change nothing.
        stat.RemoveModification(Second);
        Assert.Equal(15, stat.Value);
    }

    [Fact]
    public void Limits_hold_for_results_and_not_on_the_way()
    {
        var chance = new ModifibleStat(0.5f, 0, 1);
        chance.AddModification(First, 0.9f, isMultiplier: false, modifyBase: true);
        Assert.Equal((1, 1), (chance.Value, chance.BaseValue));

        // The base is 0.5 + 0.9 = 1.4 and only reads as 1, so 1.4 - 0.9 gives 0.5. Capping on the
        // way would give 0.1.
        chance.AddModification(Second, -0.9f, isMultiplier: false, modifyBase: false);
        Assert.Equal(0.5f, chance.Value, 0.0001f);

        chance.AddModification(Second, -3, isMultiplier: false, modifyBase: false);
        Assert.Equal(0, chance.Value);
    }

    [Fact]
    public void Rank_and_level_add_their_first_bonus_for_a_stat_and_spare_the_own_pace()
    {
        using var fight = new Skirmish();
        var sheet = Skirmish.Sheet();
        sheet.RankConfig = new CharacterRankConfig();
        sheet.RankConfig.SetRanks([new(), new()
            { PowerLevel = 30, StatBonuses = [new() { Stat = Stat.Attack, Bonus = 5 }, new() { Stat = Stat.Attack, Bonus = 100 }] }]);
        sheet.LevelConfig = new CharacterLevelConfig();
        sheet.LevelConfig.SetLevels([new(), new(), new()
            { PowerLevel = 20, StatBonuses = [new() { Stat = Stat.Attack, Bonus = 7 }, new() { Stat = Stat.TimeScale, Bonus = 1 }] }]);
        sheet.BasePowerLevel = 100;
        var fighter = fight.Bystander(sheet);
        fighter.AddStatModifier(Stat.Attack, 2, isMultiplier: true, modifyBase: false);

        fighter.SetLevel(rank: 1, level: 2);
        // Only the first Attack bonus of each list counts, so the base is 10 + 5 + 7 = 22 and the
        // multiplier makes it 44. TimeScale ignores its bonus.
        Assert.Equal((22, 44, 1),
            (fighter.GetStatBaseValue(Stat.Attack), fighter.GetStatValue(Stat.Attack), fighter.GetStatValue(Stat.TimeScale)));
        Assert.Equal(150, sheet.GetPowerLevel(1, 2));
        // A rank or level outside the configured lists adds nothing and does not throw.
        Assert.Equal(10, sheet.GetStatValue(Stat.Attack, rank: 9, level: -1));

        // Level 2 needs 100 + 20 = 120, so 119 falls one short and leaves level 1.
        fighter.SetPowerLevel(119);
        Assert.Equal((0, 1), (fighter.Rank, fighter.Level));
    }

    [Fact]
    public void A_change_for_some_seconds_takes_back_itself_and_nothing_else()
    {
        using var fight = new Skirmish();
        var fighter = fight.Bystander();
        fighter.ModifyStats(Stat.Attack, 5, isMultiplier: false, modifyBase: false, duration: 1);
        // Both changes are equally large, so the end of the first must not take this one along.
        fighter.AddStatModifier(Stat.Attack, 5, isMultiplier: false, modifyBase: false);

        fight.For(seconds: 0.9f);
        Assert.Equal(20, fighter.GetStatValue(Stat.Attack));
        fight.For(seconds: 0.2f);
        Assert.Equal(15, fighter.GetStatValue(Stat.Attack));
    }

    [Theory]
    [InlineData(Stat.MaxHealth, 200, false, 700)] // more room is filled
    [InlineData(Stat.MaxHealth, -700, false, 300)] // less room caps
    [InlineData(Stat.MaxHealthMultiplier, 0.9f, true, 500)]
    [InlineData(Stat.MaxHealthMultiplier, 0.1f, true, 120)]
    public void Health_follows_how_much_one_can_bear(Stat stat, float change, bool isMultiplier, float health)
    {
        using var fight = new Skirmish();
        var fighter = fight.Bystander();
        // Makes the maximum 1200, so the multipliers give 1080, which leaves 500 health alone, and
        // 120, which caps it.
        if (stat == Stat.MaxHealthMultiplier) fighter.AddStatModifier(Stat.MaxHealth, 200, isMultiplier: false, modifyBase: true);
        fighter.SetHealth(500);

        fighter.AddStatModifier(stat, change, isMultiplier, modifyBase: false);
        Assert.Equal(health, fighter.Health, 0.001f);
    }
}
