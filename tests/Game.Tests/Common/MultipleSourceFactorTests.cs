/*
 * Checks a value multiplied from keyed factors, where a key holds one factor at a time, removal
 * needs the matching source, and an empty set yields 1.
 */
using Talvik.Common.Maths;

namespace Game.Tests.Common;

public class MultipleSourceFactorTests
{
    [Fact]
    public void Everyone_changes_the_pace_under_a_key_and_takes_only_the_own_factor_back()
    {
        var pace = new MultipleSourceFactor();
        var told = new List<float>();
        pace.OnValueChanged += told.Add;
        object pause = new(), speed = new();

        pace.AddFactor(true, new(speed, 2));
        pace.AddFactor("pause", new(pause, 0));
        Assert.False(pace.RemoveFactor("pause", speed));
        Assert.True(pace.RemoveFactor("pause", pause));
        pace.AddFactor(true, new(pause, -3)); // the same key, another owner
        pace.RemoveFactorsFromSource(speed);
        pace.RemoveFactorsFromSource(pause);

        // The refused removal leaves no entry. -3 appears twice, so a notification does not prove
        // that the value changed.
        Assert.Equal([2, 0, 2, -3, -3, 1], told);
        Assert.Equal(1, pace.Value);
    }

    [Fact]
    public void A_factor_of_higher_priority_stays_and_nobody_is_told()
    {
        var pace = new MultipleSourceFactor();
        pace.AddFactor("key", new(null, 2, Priority: 1));
        // Subscribing after the first factor keeps that factor's own notification from failing the
        // test.
        pace.OnValueChanged += _ => Assert.Fail("Nothing changed.");
        pace.AddFactor("key", new(null, 5, Priority: 0));
        Assert.Equal(2, pace.Value);
    }
}
