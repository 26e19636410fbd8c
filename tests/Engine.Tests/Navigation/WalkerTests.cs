/*
 * Lets walkers cross a room of 20 by 20 metres and checks where they end up. Each test opens its
 * own TestRoom, lets one walker enter, sets a destination, a warp or a bare position, and passes
 * time with room.For, which runs 60 frames for a second. Paths and the state of the floor are read
 * straight after the call that changes them, while movement needs frames. Places expected beside
 * walls, edges and the table lie 0.4 metres away from them.
 */
using Engine.Navigation;
using Engine.Objects;

namespace Engine.Tests.Navigation;

public class WalkerTests
{
    [Fact]
    public void A_walker_goes_around_a_wall_and_looks_where_it_goes()
    {
        using var room = new TestRoom(TestRoom.Box(-5, -0.5f, 5, 0.5f));
        var walker = room.Enter(0, -5);
        walker.Destination = new Vector3(0, 0, 5);

        Assert.Equal(PathStatus.Complete, walker.PathStatus);
        // The straight line would be 10 metres. Around the wall's end, past corners near (5.4,
        // -0.9) and (5.4, 0.9), it is about 6.8 + 1.8 + 6.8 = 15.4.
        Assert.InRange(walker.RemainingDistance, 14, 16);
        room.For(1);
        Assert.InRange(walker.Velocity.Length(), 3.9f, 4.1f);
        Assert.True(Vector3.Dot(walker.Transform.Forward, Vector3.Normalize(walker.Velocity)) > 0.99f);
        // At about 4 metres a second the way takes a little under 4 seconds, so 5 in all leave
        // time to stop.
        room.For(4);
        AssertNear(new Vector3(0, 0, 5), walker.Transform.Position);
        Assert.Equal(Vector3.Zero, walker.Velocity);
    }

    [Fact]
    public void A_goal_out_of_reach_means_the_nearest_point_that_can_be_reached()
    {
        // A door of width 0 makes the two halves of the wall meet at x = 0, which closes off the
        // far side.
        using var room = new TestRoom(TestRoom.Door(width: 0));
        var walker = room.Enter(0, -5);

        walker.Destination = new Vector3(3, 0, 4);
        Assert.Equal(PathStatus.Partial, walker.PathStatus);
        room.For(4);
        // The wall's near face is at z = -0.3, so the nearest place on this side keeps the goal's
        // x and ends at -0.3 - 0.4 = -0.7.
        AssertNear(new Vector3(3, 0, -0.7f), walker.Transform.Position);

        walker.Destination = new Vector3(0, 0, -30);
        room.For(5);
        AssertNear(new Vector3(0, 0, -9.6f), walker.Transform.Position);

        // A goal that is not a number must leave no path and must not spoil the position, which
        // stays where the last walk ended.
        walker.Destination = new Vector3(float.NaN, 0, 0);
        room.For(1);
        Assert.False(walker.HasPath);
        AssertNear(new Vector3(0, 0, -9.6f), walker.Transform.Position);
    }

    [Fact]
    public void Who_is_thrown_out_of_the_room_or_over_a_wall_is_back_on_its_side_in_the_next_step()
    {
        using var room = new TestRoom(TestRoom.Door(width: 0));
        var walker = room.Enter(0, -5);
        room.For(0.1f);

        walker.Transform.Position = new Vector3(14, 0.5f, -5);
        // Rounds to a single frame, so the correction has to happen in the very next step. It also
        // takes the height of 0.5 back to the floor.
        room.For(1 / 60f);
        AssertNear(new Vector3(9.6f, 0, -5), walker.Transform.Position);

        walker.Transform.Position = new Vector3(0, 0, 2);
        walker.Destination = new Vector3(5, 0, -5);
        // The walker was just set down behind the closed wall, yet the path is complete: it is
        // reckoned from the side the walker belongs to, not from where it was put.
        Assert.Equal(PathStatus.Complete, walker.PathStatus);
        room.For(1 / 60f);
        AssertNear(new Vector3(0, 0, -0.7f), walker.Transform.Position);
        room.For(3);
        AssertNear(new Vector3(5, 0, -5), walker.Transform.Position);
    }

    [Fact]
    public void A_warp_leads_anywhere_and_a_way_is_taken_only_from_the_floor()
    {
        using var room = new TestRoom();
        var walker = room.Enter(0, 0);
        walker.Warp(new Vector3(0, 0, -50));
        room.For(0.1f);
        // Unlike a position that is merely set, a warp off the floor is not corrected, so the
        // comparison is exact.
        Assert.Equal(new Vector3(0, 0, -50), walker.Transform.Position);
        Assert.False(walker.IsOnMesh);

        walker.Destination = Vector3.Zero;
        Assert.False(walker.HasPath);
        Assert.Equal(float.PositiveInfinity, walker.RemainingDistance);
        room.For(1);
        Assert.Equal(new Vector3(0, 0, -50), walker.Transform.Position);

        // Only after a warp back onto the floor does the same destination give a path again.
        walker.Warp(new Vector3(1, 0, 1));
        walker.Destination = Vector3.Zero;
        room.For(2);
        AssertNear(Vector3.Zero, walker.Transform.Position);
    }

    [Fact]
    public void Rooms_come_and_go_under_the_feet_of_walkers()
    {
        using var room = new TestRoom();
        var walker = room.Enter(0, -5);
        walker.Destination = new Vector3(0, 0, 5);
        room.For(0.5f);

        room.Surface.Object.Active = false;
        // No frame has run since the room was hidden, so floor and walker must know of it at once.
        Assert.False(room.Floor.AnyActive);
        Assert.False(walker.IsOnMesh);
        var halted = walker.Transform.Position;
        room.For(1);
        Assert.Equal(halted, walker.Transform.Position);

        // The table is added while its room is hidden, so the floor that returns must already have
        // the hole in it.
        var prop = new SceneObject("table", room.Surface.Object).Add<NavigationObstacle>();
        prop.Size = new Vector2(4, 2);
        room.Surface.Object.Active = true;
        Assert.True(room.Floor.AnyActive);
        Assert.True(walker.IsOnMesh);
        // The table reaches from z = -1 to 1 and free floor begins at 1.4. From the origin that is
        // further than the allowed 0.5, from z = 1 it is only 0.4.
        Assert.False(room.Floor.TryNearest(Vector3.Zero, 0.5f, out _));
        Assert.True(room.Floor.TryNearest(new Vector3(0, 0, 1), 0.5f, out var beside));
        AssertNear(new Vector3(0, 0, 1.4f), beside);
        walker.Destination = new Vector3(0, 0, 5);
        room.For(5);
        AssertNear(new Vector3(0, 0, 5), walker.Transform.Position);
    }

    [Fact]
    public void A_walker_without_a_way_stands_at_once_when_its_velocity_is_taken()
    {
        using var room = new TestRoom();
        var walker = room.Enter(0, -5);
        walker.Destination = new Vector3(0, 0, 5);
        room.For(0.5f);
        // Half a second into the walk the walker is moving, so path and velocity are both taken,
        // and the exact comparison below allows no gliding on.
        walker.ResetPath();
        walker.Velocity = Vector3.Zero;
        var place = walker.Transform.Position;
        room.For(0.5f);
        Assert.Equal(place, walker.Transform.Position);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.05f, $"expected {expected}, got {actual}");
}
