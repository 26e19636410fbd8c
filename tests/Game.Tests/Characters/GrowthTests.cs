/*
 * Checks the level table of characters and the tooltip of an elemental type. Levels builds a table
 * from bare power thresholds, whose position in the list is the level number.
 */
using Talvik.Roster;
using Talvik.Stats;

namespace Game.Tests.Characters;

public class GrowthTests
{
    /// <summary>
    /// With thresholds 10, 20 and 30, a power of 19 stays on level 0 and 20 reaches level 1. Power
    /// below the first threshold also gives 0, and power past the last gives the last index, 2.
    /// </summary>
    [Theory]
    [InlineData(-5, 0)]
    [InlineData(9, 0)]
    [InlineData(10, 0)]
    [InlineData(19, 0)]
    [InlineData(20, 1)]
    [InlineData(500, 2)]
    public void Power_pays_for_the_highest_level_that_it_reaches(int power, int level) =>
        Assert.Equal(level, Levels(10, 20, 30).CalculateLevel(power));

    [Fact]
    public void Beyond_the_last_level_there_is_none()
    {
        var levels = Levels(10, 20);
        Assert.NotNull(levels.GetLevel(levels.GetMaxLevel()));
        Assert.Null(levels.GetLevel(levels.GetMaxLevel() + 1));
        // An empty table has -1 as its highest level, yet power still maps to 0, so a calculated
        // level need not exist in the table.
        Assert.Equal((-1, 0), (Levels().GetMaxLevel(), Levels().CalculateLevel(5)));
    }

    [Fact]
    public void An_element_tells_whom_it_hits_hard_and_whom_it_does_not()
    {
        var fire = new ElementalType { Name = "Fire", Colour = new(1, 0.5f, 0) };
        var ice = new ElementalType { Name = "Ice", Colour = new(0, 0, 1) };
        // A modifier above 1 is told as strong and one below 1 as weak; exactly 1 is left out,
        // which is why Fire's tooltip does not mention Fire.
        fire.DamageModifiers = [new() { Type = ice, Modifier = 1.5f }, new() { Type = fire, Modifier = 1 }];
        ice.DamageModifiers = [new() { Type = fire, Modifier = 0.5f }, new() { Type = ice, Modifier = 0.9f }];

        var tooltip = fire.GetTooltipParameters();
        Assert.Equal("Attribute type: <color=#FF8000>Fire</color>", tooltip.Title);
        Assert.Equal("Deals strong damage to <color=#0000FF>Ice</color>.", tooltip.Contents);
        Assert.Equal("Weak against <color=#FF8000>Fire</color>, <color=#0000FF>Ice</color>.", ice.GetTooltipParameters().Contents);
    }

    private static CharacterLevelConfig Levels(params int[] power) =>
        new CharacterLevelConfig().With("levels", power.Select(value => new CharacterLevelDefinition { PowerLevel = value }).ToList());
}
