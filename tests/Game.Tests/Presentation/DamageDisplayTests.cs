/*
 * Checks how a font size is found in two steps, first a bracket by the player's power and then a
 * range by the damage. Where nothing matches, the first entry of that step is used, and a config
 * without brackets gives 10.
 */
using Talvik.Presentation.Entities;

namespace Game.Tests.Presentation;

public class DamageDisplayTests
{
    [Theory]
    [InlineData(50, 10, 20)]
    [InlineData(50, 70, 30)]
    [InlineData(150, 10, 40)] // where brackets overlap, the first counts
    [InlineData(9999, 70, 30)] // outside all brackets
    [InlineData(50, 9999, 20)] // outside all ranges
    public void Numbers_grow_with_the_damage_and_the_strength_of_the_player(int power, int damage, int size)
    {
        var config = new DamageDisplayConfig().With("powerBracketFontSizes", new[]
        {
            Bracket(0, 100, new() { MinDmg = 0, MaxDmg = 49, Size = 20 }, new() { MinDmg = 50, MaxDmg = 99, Size = 30 }),
            Bracket(101, 200, new FontSizeDmgRange { MinDmg = 0, MaxDmg = 49, Size = 40 }),
            Bracket(150, 300),
        });
        // Power 9999 fits no bracket, so the first is taken, and there damage 70 gives 30. Power
        // 150 fits two; the later one has no sizes and must not win.
        Assert.Equal(size, config.GetPowerBracketFontSize(power).GetSizeForDmg(damage));
        Assert.Equal(10, new DamageDisplayConfig().GetPowerBracketFontSize(power).GetSizeForDmg(damage));
    }

    private static PowerBracketFontSize Bracket(int from, int to, params FontSizeDmgRange[] sizes)
    {
        // Held as an object so that the three calls fill one and the same instance; a struct
        // passed by value would be copied each time and lose its fields.
        object bracket = new PowerBracketFontSize();
        foreach (var (field, value) in (ReadOnlySpan<(string, object)>)[("minPower", from), ("maxPower", to), ("damageNumberSizes", sizes)])
            bracket.With(field, value);
        return (PowerBracketFontSize)bracket;
    }
}
