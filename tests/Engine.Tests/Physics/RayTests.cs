/*
 * Checks the physics queries of a running game scene: casting a ray, overlapping a ball and asking
 * a box whether it holds a point. Each test builds its own GameFixture, places colliders through
 * Add and then queries without running a frame, so colliders must be known as soon as they are
 * added. Expected numbers follow from plain geometry along the z axis.
 */
using Engine.Objects;
using Engine.Physics;

namespace Engine.Tests.Physics;

public class RayTests
{
    [Fact]
    public void A_ray_meets_everything_on_its_way_nearest_first()
    {
        // The distances are centre minus half extent: hero 3 - 0.5 = 2.5, ball 6 - 1 = 5, wall 9 -
        // 0.5 = 8.5. The rest must stay out: "start" surrounds the origin of the ray, "zone" is a
        // trigger, "ignored" lies on the masked layer 2, and "far" begins at 14, beyond the reach
        // of 12.
        using var game = new GameFixture();
        var wall = Add(game, "wall", new BoxCollider { Size = new Vector3(4, 4, 1) }, z: 9, layer: 3);
        Add(game, "ball", new SphereCollider { Radius = 1 }, z: 6);
        Add(game, "hero", new CapsuleCollider { Center = default, Radius = 0.5f }, z: 3);
        Add(game, "start", new SphereCollider { Radius = 1 }, z: 0);
        Add(game, "zone", new SphereCollider { Radius = 1, IsTrigger = true }, z: 4);
        Add(game, "ignored", new SphereCollider { Radius = 1 }, z: 5, layer: 2);
        Add(game, "far", new SphereCollider { Radius = 1 }, z: 15);
        // Turned after it was added, so the cast must use the present rotation and give the normal
        // in world space.
        wall.Transform.EulerAngles = new Vector3(0, 180, 0);

        var hits = new List<RayHit>();
        // The direction is seven units long on purpose: reach and distances must still count in
        // world units, not in multiples of it.
        game.Loop.Contacts.CastAll(Vector3.Zero, Vector3.UnitZ * 7, 12, hits, layers: ~(1 << 2));

        Assert.Equal(["hero", "ball", "wall"], hits.Select(hit => hit.Collider.Object.Name));
        float[] distances = [2.5f, 5, 8.5f];
        for (int i = 0; i < hits.Count; i++)
        {
            Assert.Equal(distances[i], hits[i].Distance, 0.001f);
            Assert.Equal(distances[i], hits[i].Point.Z, 0.001f);
            Assert.True(Vector3.Distance(-Vector3.UnitZ, hits[i].Normal) < 0.01f);
        }

        // With a mask of layer 3 alone, the nearer hero and ball no longer hide the wall.
        Assert.True(game.Loop.Contacts.Cast(Vector3.Zero, Vector3.UnitZ, 1000, out var nearest, layers: 1 << 3));
        Assert.Same(wall, nearest.Collider);
        Assert.False(game.Loop.Contacts.Cast(Vector3.Zero, Vector3.UnitX, 1000, out _));
        // The hero's surface is at 2.5, just out of reach.
        Assert.False(game.Loop.Contacts.Cast(Vector3.Zero, Vector3.UnitZ, 2.4f, out _));
    }

    [Fact]
    public void A_long_slanting_ray_meets_the_ground_where_geometry_says()
    {
        using var game = new GameFixture();
        Add(game, "ground", new BoxCollider { Size = new Vector3(2000, 0, 2000) }, z: 0);
        // The ray sinks 10 over a run of 200, so from (0, 10, -100) it reaches height 0 at z =
        // 100. The slab has no thickness, which must not let the ray slip through.
        var direction = Vector3.Normalize(new Vector3(0, -10, 200));
        Assert.True(game.Loop.Contacts.Cast(new Vector3(0, 10, -100), direction, 1000, out var hit));
        Assert.True(Vector3.Distance(new Vector3(0, 0, 100), hit.Point) < 0.02f);
        Assert.True(Vector3.Distance(Vector3.UnitY, hit.Normal) < 0.01f);
    }

    [Fact]
    public void A_ball_finds_whom_it_touches_and_a_box_knows_what_lies_inside()
    {
        using var game = new GameFixture();
        Add(game, "near", new CapsuleCollider { Center = default, Radius = 0.5f }, z: 2.4f);
        Add(game, "far", new CapsuleCollider { Center = default, Radius = 0.5f }, z: 2.6f);
        Add(game, "zone", new SphereCollider { IsTrigger = true }, z: 0);
        var touched = new List<Collider>();
        // The near capsule begins at 2.4 - 0.5 = 1.9, within the radius of 2; the far one begins
        // at 2.1.
        game.Loop.Contacts.Overlap(Vector3.Zero, 2, touched);
        Assert.Equal(["near"], touched.Select(collider => collider.Object.Name));

        var box = Add(game, "box", new BoxCollider { Center = new Vector3(0, 1, 0), Size = new Vector3(2, 2, 6) }, z: 0);
        // The quarter turn swaps the long and short sides: the box now reaches 3 along x and 1
        // along z, with y from 0 to 2.
        box.Transform.EulerAngles = new Vector3(0, 90, 0);
        Assert.True(box.Contains(new Vector3(2.9f, 0.1f, 0.9f)));
        Assert.False(box.Contains(new Vector3(0.9f, 0.1f, 2.9f)));
        Assert.False(box.Contains(new Vector3(0, -0.1f, 0)));
    }

    /// <summary>
    /// Layer and position are set before the collider joins its object, so it enters the scene in
    /// its place.
    /// </summary>
    private static Collider Add(GameFixture game, string name, Collider collider, float z, int layer = 0)
    {
        var owner = new SceneObject(name, game.Scene) { Layer = layer };
        owner.Transform.Position = new Vector3(0, 0, z);
        return (Collider)owner.Add(collider);
    }
}
