/*
 * Lets walkers cross a TestRoom and checks that they arrive, keep apart and then come to rest. A
 * test places walkers with Enter, gives some of them a Destination and runs the room with For,
 * which takes seconds. AssertStill comes after that, when there has been time to settle. One test
 * measures memory instead of places.
 */
using Engine.Navigation;

namespace Engine.Tests.Navigation;

public class CrowdTests
{
    [Theory]
    [InlineData("ten the same way")]
    [InlineData("five each way")]
    [InlineData("one stands in the door")]
    public void A_crowd_gets_through_a_narrow_door_and_then_stands_still(string who)
    {
        using var room = new TestRoom(TestRoom.Door(width: 1.3f));
        var goals = new Dictionary<Walker, Vector3>();
        for (int i = 0; i < 10; i++)
        {
            float side = who == "five each way" && i > 4 ? -1 : 1;
            // Two rows of five, 2.1 apart: i = 7 gives x = 0 and z = 5.1, as i / 5 is a whole
            // division. Each walker starts at the mirrored z, so its way leads through the door.
            float x = (i % 5 - 2) * 2.1f, z = (3 + i / 5 * 2.1f) * side;
            goals[room.Enter(x, -z)] = new Vector3(x, 0, z);
        }
        // Has no goal and is not in the list, so its own place is not checked.
        if (who == "one stands in the door") room.Enter(0, 0);

        foreach (var (walker, goal) in goals) walker.Destination = goal;
        room.For(12); // it takes 7 to 11 s, as the jostling goes

        // Within 1 is enough, as walkers at neighbouring goals may keep one another from the exact
        // spot.
        Assert.All(goals, pair => Assert.True(Vector3.Distance(pair.Key.Transform.Position, pair.Value) < 1));
        AssertStill(room, goals.Keys);
    }

    [Fact]
    public void People_pass_each_other_without_touching()
    {
        using var room = new TestRoom();
        var (one, other) = (room.Enter(0, -5), room.Enter(0, 5));
        // Stands right on the straight way of the third walker, who goes from -8 to -1.5.
        room.Enter(-4, 0);
        var third = room.Enter(-8, 0);
        one.Destination = new Vector3(0, 0, 5);
        other.Destination = new Vector3(0, 0, -5);
        third.Destination = new Vector3(-1.5f, 0, 0);
        // Looks after every frame, as a brief touch in passing would not show at the end.
        for (int i = 0; i < 200; i++)
        {
            room.For(1 / 60f);
            Assert.True(Vector3.Distance(one.Transform.Position, other.Transform.Position) > 0.98f);
            Assert.True(Vector3.Distance(third.Transform.Position, new Vector3(-4, 0, 0)) > 0.98f);
        }
        // 200 frames are 3.3 s for a way of 10, so long detours or stops fail here as well.
        Assert.True(one.RemainingDistance < 0.1f && other.RemainingDistance < 0.1f && third.RemainingDistance < 0.1f);
    }

    [Fact]
    public void Whoever_finds_its_place_taken_stops_beside_it()
    {
        using var room = new TestRoom();
        var (first, second) = (room.Enter(0, 5), room.Enter(0, -5));
        second.Destination = first.Transform.Position;
        room.For(5);
        // Exactly equal: the one who was there first must not be pushed at all.
        Assert.Equal(new Vector3(0, 0, 5), first.Transform.Position);
        // The lower bound rules out standing inside the other, the upper one giving up too far
        // away.
        Assert.InRange(Vector3.Distance(first.Transform.Position, second.Transform.Position), 0.85f, 1);
        AssertStill(room, [first, second]);
    }

    [Fact]
    public void People_thrown_onto_one_spot_part_once_they_can_move_and_then_stand_still()
    {
        using var room = new TestRoom();
        Walker[] all = [.. Enumerable.Range(0, 6).Select(_ => room.Enter(3, 3))];
        // Without speed they cannot part, so they spend half a second on the very same point,
        // where there is no direction between them to go by.
        foreach (var one in all) one.Speed = 0;
        room.For(0.5f);
        foreach (var one in all) one.Speed = 4;
        room.For(4);
        foreach (var one in all)
            Assert.All(all,
                other => Assert.True(one == other || Vector3.Distance(one.Transform.Position, other.Transform.Position) > 0.9f));
        AssertStill(room, all);
    }

    [Fact]
    public void A_warm_crowd_uses_no_memory()
    {
        using var room = new TestRoom(TestRoom.Door(width: 2));
        Walker[] all = [.. Enumerable.Range(0, 15).Select(i => room.Enter(i - 7, -5))];
        // Sends everyone straight across to the given z and returns the bytes that this thread
        // allocated meanwhile.
        long Cross(float z)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            foreach (var walker in all) walker.Destination = new Vector3(walker.Transform.Position.X, 0, z);
            room.For(4);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // One crossing each way warms up. The third repeats the first and must allocate nothing.
        Cross(5);
        Cross(-5);
        Assert.Equal(0, Cross(5));
    }

    /// <summary>
    /// Runs a second in single frames and wants exactly the same places after each, so slow drift
    /// and trembling fail alike.
    /// </summary>
    private static void AssertStill(TestRoom room, IEnumerable<Walker> walkers)
    {
        var places = walkers.ToDictionary(walker => walker, walker => walker.Transform.Position);
        for (int i = 0; i < 60; i++)
        {
            room.For(1 / 60f);
            Assert.All(places, pair => Assert.Equal(pair.Value, pair.Key.Transform.Position));
        }
    }
}
