/*
 * Checks NavigationMesh and NavigationPath on flat floors cut by obstacles. The large test makes
 * rooms from seeds, asks for five ways in each and measures every leg against every obstacle with
 * its own Distance, so a fault in the mesh cannot hide itself. The smaller ones ask about chosen
 * points in overlapping or enclosed shapes. Points of the plane are Vector2 with Z in the place of
 * Y.
 */
using Engine.Navigation;

namespace Engine.Tests.Navigation;

public class NavigationMeshTests
{
    private const float Radius = 0.4f;

    [Fact]
    public void In_a_thousand_random_rooms_every_way_keeps_clear_of_all_obstacles()
    {
        // One path serves all searches, so corners left over from the last one would show.
        var path = new NavigationPath();
        int complete = 0;
        for (int seed = 0; seed < 1000; seed++)
        {
            // The seed is the number of the room, so a failure message is enough to build the same
            // room again.
            var random = new Random(seed);
            var (width, depth) = (Between(random, 6, 12), Between(random, 6, 12));
            Vector2[][] obstacles = [.. Enumerable.Range(0, random.Next(35)).Select(_ => RandomBox(random, width, depth))];
            var mesh = new NavigationMesh([TestRoom.Box(-width, -depth, width, depth)], obstacles, Radius);

            for (int i = 0; i < 5; i++)
            {
                // Points reach to 14 while the rooms end between 6 and 12, so many lie off the
                // floor. Even these must give some way, if only a partial one.
                var (from, to) = (RandomPoint(random), RandomPoint(random));
                mesh.FindPath(from, to, path);
                if (path.Status == PathStatus.Invalid) Assert.Fail($"room {seed}: no way at all");

                var corners = path.Corners;
                // No way is shorter than the straight line between its ends; 0.001 leaves room for
                // rounding.
                Assert.True(path.Length >= Vector3.Distance(corners[0], corners[^1]) - 0.001f);
                foreach (var corner in corners) Assert.True(mesh.Contains(corner), $"room {seed}: {corner} is outside");
                for (int leg = 1; leg < corners.Length; leg++)
                    foreach (var obstacle in obstacles)
                        Assert.True(Distance(corners[leg - 1], corners[leg], obstacle) > Radius - 0.03f,
                            $"room {seed}: a way passes an obstacle");
                if (path.Status != PathStatus.Complete) continue;
                complete++;
                // A complete way may still end up to 1 from the goal.
                Assert.True(Vector3.Distance(corners[^1], to) <= 1);
            }
        }
        // Of 5000 searches more than 2000 must be complete, or a mesh that calls nearly all ways
        // partial would pass.
        Assert.True(complete > 2000, $"only {complete} goals could be reached");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Polygons_may_run_either_way_round_and_overlap(bool reversed)
    {
        Vector2[][] floor = [TestRoom.Box(0, 0, 10, 10), TestRoom.Box(4, 8, 6, 20)];
        Vector2[][] obstacles = [TestRoom.Box(2, 2, 5, 5), TestRoom.Box(4, 4, 8, 6)];
        // Turns the arrays round in place; floor and obstacles hold these same arrays.
        if (reversed) foreach (var polygon in floor.Concat(obstacles)) Array.Reverse(polygon);
        var mesh = new NavigationMesh(floor, obstacles, Radius);
        Assert.True(mesh.Contains(new Vector3(5, 0, 19)));
        Assert.True(mesh.Contains(new Vector3(1, 0, 1)));
        // Lies in both obstacles. Counting overlaps as in and out by turns would make it floor
        // again.
        Assert.False(mesh.Contains(new Vector3(4.5f, 0, 4.5f)));
        // Just 0.1 outside the strip that begins at X 4, at a depth that only the strip reaches.
        Assert.False(mesh.Contains(new Vector3(3.9f, 0, 15)));
    }

    [Fact]
    public void A_gap_between_furniture_is_no_floor()
    {
        // Four boxes close off a hole from 5 to 7 on both axes. Taking off the radius would still
        // leave 1.2 by 1.2 around its middle, yet none of it may count as floor.
        Vector2[][] fence = [TestRoom.Box(4, 4, 8, 5), TestRoom.Box(4, 7, 8, 8), TestRoom.Box(4, 4, 5, 8), TestRoom.Box(7, 4, 8, 8)];
        var mesh = new NavigationMesh([TestRoom.Box(0, 0, 20, 20)], fence, Radius);
        Assert.False(mesh.TryNearest(new Vector3(6, 0, 6), 0.5f, out _));
    }

    private static float Between(Random random, float low, float high) => low + (high - low) * random.NextSingle();

    private static Vector3 RandomPoint(Random random) => new(Between(random, -14, 14), 0, Between(random, -14, 14));

    /// <summary>
    /// A box with half sides of 0.1 to 1.2, turned and moved. Its middle lies in the room, but its
    /// corners may stick out.
    /// </summary>
    private static Vector2[] RandomBox(Random random, float width, float depth)
    {
        var middle = new Vector2(Between(random, -width, width), Between(random, -depth, depth));
        // Turns first and moves after; the other way round the turn would also swing the middle
        // about the origin.
        var turn = Matrix3x2.CreateRotation(Between(random, 0, 6)) * Matrix3x2.CreateTranslation(middle);
        var (x, z) = (Between(random, 0.1f, 1.2f), Between(random, 0.1f, 1.2f));
        return Array.ConvertAll(TestRoom.Box(-x, -z, x, z), corner => Vector2.Transform(corner, turn));
    }

    /// <summary>
    /// Between a leg of a way and a box, 0 when they meet. Looks at points of the leg, independent of how the mesh is made.
    /// </summary>
    private static float Distance(Vector3 from, Vector3 to, Vector2[] box)
    {
        // Needs a rectangle with its corners in order, so that corners 1 and 3 are the neighbours
        // of corner 0.
        var (sideX, sideZ) = (box[1] - box[0], box[3] - box[0]);
        float nearest = float.MaxValue;
        // Steps are at most 0.05 long: a leg of 0.12 gets 3 steps of 0.04. The added 1 keeps a leg
        // without length from dividing by zero. The result can be up to 0.025 too large, as the
        // nearest point may lie between two steps.
        int steps = (int)(Vector3.Distance(from, to) / 0.05f) + 1;
        for (int i = 0; i <= steps; i++)
        {
            var point = Vector3.Lerp(from, to, i / (float)steps);
            var offset = new Vector2(point.X, point.Z) - box[0];
            // How far along the side the point lies, as a share from 0 to 1. Inside the box
            // nothing is clamped, the two shares give the point itself and the distance is 0 but
            // for rounding.
            float x = Math.Clamp(Vector2.Dot(offset, sideX) / sideX.LengthSquared(), 0, 1);
            float z = Math.Clamp(Vector2.Dot(offset, sideZ) / sideZ.LengthSquared(), 0, 1);
            nearest = Math.Min(nearest, Vector2.Distance(offset, sideX * x + sideZ * z));
        }
        return nearest;
    }
}
