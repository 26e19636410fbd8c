/*
 * Checks weighted draws, limited values, shuffling and the noise function. The draws are made
 * predictable by a ScriptedRandom, which is not handed to the collection but takes effect while it
 * exists, so it has to be created before the draw and live until the end of the test. Its number
 * picks a point in the total weight: 0 falls on the first value, 1 on the last. The shuffle and
 * the noise run without it.
 */
using Talvik.Common.Collections;
using Talvik.Common.Maths;

namespace Game.Tests.Common;

public class WeightedRandomTests
{
    /// <summary>
    /// The weights 1 and 3 add up to 4, so the border lies at 0.25: 0.24 * 4 = 0.96 is still within
    /// the first value, 0.26 * 4 = 1.04 is past it. Both ends of the range must give a value too.
    /// </summary>
    [Theory]
    [InlineData(0, "one")]
    [InlineData(0.24, "one")]
    [InlineData(0.26, "three")]
    [InlineData(1, "three")]
    public void A_draw_follows_the_weights(double chance, string expected)
    {
        using var random = new ScriptedRandom(chance);
        var prizes = new WeightedRandom<string>();
        prizes.AddValue("one", 1);
        prizes.AddValue("three", 3);
        Assert.Equal(expected, prizes.GetRandomValue());
    }

    [Fact]
    public void The_top_of_the_range_always_finds_a_value()
    {
        using var random = new ScriptedRandom(1);
        for (int seed = 1; seed < 300; seed++) // sums of such weights do not always come out even
        {
            var prizes = new WeightedRandom<int>();
            // Gives weights from 0.1 to 3.1 that are the same in each test run. The last value
            // must be found even if adding them up one by one ends slightly off the total.
            for (int i = 0; i < 20; i++) prizes.AddValue(i, 0.1f + RandomUtils.Noise((uint)(seed * 100 + i)) % 1000 / 333f);
            Assert.Equal(19, prizes.GetRandomValue());
        }
    }

    [Fact]
    public void A_limited_value_leaves_when_it_is_used_up()
    {
        using var random = new ScriptedRandom(0);
        var rooms = new WeightedRandom<string>();
        rooms.AddValue("shop", 5, limit: 3);
        rooms.AddValue("fight", 1);
        rooms.AddValue("shop", 2, limit: 2); // keeps its place, starts to count anew
        Assert.Equal(["shop", "fight"], rooms.Keys);
        Assert.Equal("shop", rooms.GetRandomValue());
        // The draw above used one of the two and this uses the other, so the shop leaves and takes
        // its weight along.
        rooms.DecrementLimit("shop");
        Assert.Equal("fight", rooms.GetRandomValue());
        Assert.Equal(1, rooms.TotalWeight);

        rooms.AddValue("fight", 0);
        Assert.False(rooms.IsValid());
        Assert.Equal("No valid values", Assert.Throws<InvalidOperationException>(() => rooms.GetRandomValue()).Message);
    }

    [Fact]
    public void An_avoided_value_is_drawn_only_when_it_is_alone()
    {
        using var random = new ScriptedRandom(0);
        var rooms = new WeightedRandom<string>();
        rooms.AddValue("rest", 5);
        rooms.AddValue("fight", 1, limit: 1);
        // A chance of 0 would fall on "rest", which comes first, so "fight" shows that it was
        // passed over. That draw uses up "fight", and the next has to give "rest" after all.
        Assert.Equal("fight", rooms.GetRandomValueOtherThan("rest"));
        Assert.Equal("rest", rooms.GetRandomValueOtherThan("rest"));
        Assert.Equal(5, rooms.TotalWeight);
    }

    [Fact]
    public void A_shuffle_can_leave_nothing_in_its_place()
    {
        for (int times = 0; times < 50; times++)
        {
            int[] cards = [0, 1, 2, 3, 4, 5];
            cards.Shuffle(forceDifferentIndices: true);
            // The numbers equal their starting indices, so a card found at its own index has not
            // moved. The check below makes sure that none was lost or doubled.
            Assert.DoesNotContain(cards, card => cards[card] == card);
            Assert.Equal([0, 1, 2, 3, 4, 5], cards.Order());
        }
    }

    /// <summary>
    /// Pins two results, so a change to the formula is noticed here.
    /// </summary>
    [Fact]
    public void Noise_is_the_same_for_ever() =>
        Assert.Equal([1144366260u, 2693097702u], new[] { RandomUtils.Noise(0), RandomUtils.Noise(1) });
}
