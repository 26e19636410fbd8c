/*
 * Checks which contacts a trigger volume reports to a listener on its object. AddVolume places a
 * sphere of radius 2 with a Listener at the origin, and AddBody places a capsule with a rigid body
 * on the x axis. Moving, switching or destroying them takes effect in the contacts when frames
 * run. The listener keeps the reports in order, so a test can compare the whole story at once.
 */
using Engine.Objects;
using Engine.Physics;

namespace Engine.Tests.Physics;

public class ContactTests
{
    [Fact]
    public void One_event_tells_of_each_entry_and_each_exit()
    {
        using var game = new GameFixture();
        var zone = AddVolume(game, "zone");
        var hero = AddBody(game, "hero", x: 5);
        game.Frames(3);
        Assert.Empty(zone.Heard);
        hero.Transform.Position = new Vector3(1, 0, 0);
        game.Frames(3);
        // Still inside the sphere, so moving from one place in it to another must bring no report.
        hero.Transform.Position = new Vector3(0, 0, 1);
        game.Frames(3);
        hero.Transform.Position = new Vector3(0, 5, 0);
        game.Frames(3);
        Assert.Equal(["hero in", "hero out"], zone.Heard);
    }

    [Fact]
    public void A_volume_that_appears_around_somebody_who_stands_still_tells_of_him_every_time()
    {
        using var game = new GameFixture();
        AddBody(game, "hero");
        game.Frames(5);
        var blast = AddVolume(game, "blast");
        game.Frames(2);
        Assert.Equal(["hero in"], blast.Heard);
        // No frame runs between off and on, yet both the exit and the new entry have to be told.
        blast.Object.Active = false;
        blast.Object.Active = true;
        game.Frames(2);
        Assert.Equal(["hero in", "hero out", "hero in"], blast.Heard);
    }

    [Fact]
    public void Who_is_switched_off_inside_leaves_and_who_is_destroyed_is_never_heard_of_again()
    {
        using var game = new GameFixture();
        var zone = AddVolume(game, "zone");
        var sleeper = AddBody(game, "sleeper");
        var dead = AddBody(game, "dead");
        var (gone, late) = (AddBody(game, "gone"), AddBody(game, "late", x: 5));
        game.Frames(1);
        // Drops the three entries of the first frame, so that only what the switches cause is
        // left.
        zone.Heard.Clear();

        sleeper.Enabled = false;
        dead.Object.Get<RigidBody>()!.DetectCollisions = false;
        gone.Object.Destroy();
        // Moved inside and destroyed before a step could notice, so neither an entry nor an exit
        // may be heard.
        late.Transform.Position = Vector3.Zero;
        late.Object.DestroyNow();
        game.Frames(3);
        // Switching off the collider or the body's collisions counts as leaving. A destroyed
        // object gets no exit, although "gone" had been inside.
        Assert.Equal(["sleeper out", "dead out"], zone.Heard);
    }

    [Fact]
    public void A_listener_may_destroy_its_own_volume_at_the_first_contact()
    {
        using var game = new GameFixture();
        var arrow = AddVolume(game, "arrow");
        arrow.BreaksAtOnce = true;
        AddBody(game, "first");
        AddBody(game, "second");
        game.Frames(3);
        // Both bodies touch the arrow in the same step. Once the first report has destroyed it,
        // the second must not be delivered.
        Assert.Equal(["first in"], arrow.Heard);
    }

    [Fact]
    public void Volumes_hear_of_each_other_but_not_of_their_own_object()
    {
        using var game = new GameFixture();
        var (one, other) = (AddVolume(game, "one"), AddVolume(game, "other"));
        one.Object.Add<CapsuleCollider>();
        game.Frames(2);
        Assert.Equal(["other in"], one.Heard);
        // The other volume hears of each of the two colliders on "one". That object hears only
        // once, through its trigger sphere, and nothing of its own capsule.
        Assert.Equal(["one in", "one in"], other.Heard);
    }

    /// <summary>
    /// The box is 2 wide after scaling, and turned by 45 degrees its corner reaches 1.41 along x.
    /// With the capsule's radius of 1 they touch up to 2.41. In the third case the face is 2.9 /
    /// 1.41 - 1 = 1.05 away. Upwards the limit is 1 + 3.1 / 2 = 2.55.
    /// </summary>
    [Theory]
    [InlineData(2.35f, 0, 0, true)] // the corner of the turned box points at it
    [InlineData(2.45f, 0, 0, false)]
    [InlineData(1.8f, 0, 1.1f, false)] // beside that corner
    [InlineData(0, 2.5f, 0, true)]
    [InlineData(0, 2.6f, 0, false)]
    public void Bodies_touch_as_they_are_turned_and_sized(float x, float y, float z, bool touch)
    {
        using var game = new GameFixture();
        var zone = AddVolume(game, "box");
        // The sphere from AddVolume would report contacts of its own, so only the box may listen.
        zone.Object.Get<SphereCollider>()!.Enabled = false;
        zone.Object.Add(new BoxCollider { IsTrigger = true, Size = new Vector3(1, 1, 1) });
        zone.Transform.LocalScale = new Vector3(2, 2, 2);
        zone.Transform.EulerAngles = new Vector3(0, 45, 0);
        var capsule = (CapsuleCollider)new SceneObject("capsule", game.Scene)
            .Add(new CapsuleCollider { Center = default, Radius = 1, Height = 3.1f });
        capsule.Transform.Position = new Vector3(x, y, z);
        game.Frames(1);
        Assert.Equal(touch, zone.Heard.Count == 1);
    }

    [Fact]
    public void A_hundred_moving_bodies_use_no_memory_once_warm()
    {
        using var game = new GameFixture();
        Collider[] all = [.. Enumerable.Range(0, 100).Select(i => AddBody(game, "body", x: i % 10 * 1.1f))];
        foreach (var body in all.Take(20)) body.IsTrigger = true;
        long Wander()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int frame = 0; frame < 300; frame++)
            {
                for (int i = 0; i < all.Length; i++)
                    all[i].Transform.Position = new Vector3(MathF.Sin(frame * 0.02f + i) * 8, 0, MathF.Cos(frame * 0.03f + i * i) * 8);
                // Steps the contacts alone, so that memory used by other parts of a frame is not
                // counted.
                game.Loop.Contacts.Step();
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // The first round lets the buffers grow, and its result is ignored.
        Wander();
        Assert.Equal(0, Wander());
    }

    private static Collider AddBody(GameFixture game, string name, float x = 0)
    {
        var body = new SceneObject(name, game.Scene);
        body.Transform.Position = new Vector3(x, 0, 0);
        body.Add<RigidBody>();
        return body.Add<CapsuleCollider>();
    }

    private static Listener AddVolume(GameFixture game, string name)
    {
        var volume = new SceneObject(name, game.Scene);
        volume.Add(new SphereCollider { Radius = 2, IsTrigger = true });
        return volume.Add<Listener>();
    }

    private sealed class Listener : Behaviour, IContactListener
    {
        public List<string> Heard { get; } = [];
        public bool BreaksAtOnce { get; set; }

        public void OnEntered(Collider other)
        {
            Heard.Add($"{other.Object.Name} in");
            // Comes after the report is written, so the list still holds the contact that broke
            // the volume.
            if (BreaksAtOnce) Object.DestroyNow();
        }

        public void OnLeft(Collider other) => Heard.Add($"{other.Object.Name} out");
    }
}
