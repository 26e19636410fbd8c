/*
 * Pins the order and timing in which Event and CurrentValue reach their subscribers. Each test
 * gathers what was heard in a list and compares the whole of it, so a missing, doubled or
 * misplaced value fails alike. A CurrentValue also hands its present value to a newcomer, which is
 * why those lists begin with it.
 */
using Engine.Streams;
using R3;

namespace Engine.Tests.Streams;

public class EventTests
{
    [Fact]
    public void Who_publishes_while_being_told_does_not_change_the_order_for_others()
    {
        var stream = new CurrentValue<int>(0);
        var first = new List<int>();
        var second = new List<int>();
        stream.Subscribe(value =>
        {
            first.Add(value);
            if (value == 1)
            {
                // This write comes while 1 is still being delivered and second, the later
                // subscriber, has heard only 0. The stream has to bring it 1 before 2, and both
                // before the setter returns.
                stream.Value = 2;
                Assert.Equal([0, 1, 2], second); // everybody has it when the write returns
            }
        });
        stream.Subscribe(second.Add);

        stream.Value = 1;

        Assert.Equal([0, 1, 2], first);
        Assert.Equal([0, 1, 2], second);
    }

    [Fact]
    public void Joining_and_leaving_while_a_value_is_delivered_concerns_only_later_values()
    {
        var stream = new Event<string>();
        var heard = new List<string>();
        IDisposable? third = null;
        stream.Subscribe(value =>
        {
            // Disposed on "a" before its turn, the third subscriber hears nothing at all. The one
            // added on "a" hears "b" first.
            third?.Dispose();
            if (value == "a") stream.Subscribe(late => heard.Add("late " + late));
        });
        stream.Subscribe(value => heard.Add("second " + value));
        third = stream.Subscribe(value => heard.Add("third " + value));

        stream.Publish("a");
        stream.Publish("b");

        Assert.Equal(["second a", "second b", "late b"], heard);
    }

    [Fact]
    public void Equal_values_are_delivered_again_and_a_newcomer_gets_the_present_one()
    {
        var stream = new CurrentValue<int>(7);
        stream.Value = 7;
        var heard = new List<int>();
        stream.Subscribe(heard.Add);
        stream.Value = 7;
        Assert.Equal([7, 7], heard);
    }

    [Fact]
    public void A_stream_that_publishes_every_frame_costs_no_memory()
    {
        var stream = new CurrentValue<float>(0);
        float sum = 0;
        stream.Subscribe(value => sum += value);
        // One write ahead of the measurement keeps allocations of a first use out of it.
        stream.Value = 1;
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++) stream.Value = i;
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
