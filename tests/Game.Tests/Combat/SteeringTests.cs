/*
 * Exercises the pieces that steer fighters and fights from data: weighted steers, position hints,
 * combat zones and the regeneration signal. Steers are added to a behaviour or a fighter and then
 * combined into one direction or navigation target. Hints reach a receiver through link
 * components, and only after the fight has advanced. Zones are driven by calling OnEntered and
 * OnLeft directly with the heroes' colliders. Veto and Lever at the end are switches that tests
 * flip by hand.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Physics;
using Engine.Streams;
using R3;
using Talvik.BehaviourHints;
using Talvik.Common.Objects;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>What level design can use to steer fighters without code.</summary>
public class SteeringTests
{
    [Theory]
    [InlineData(1, null, 1, 0)]
    [InlineData(-1, null, -1, 0)]
    [InlineData(-1, 50f, 0, 1)] // too far to be fled from: the weak second wish decides
    public void The_direction_follows_the_strongest_wish_in_reach(float favour, float? goneAt, float x, float z)
    {
        var steering = new CombinedSteerBehaviour(new SceneObject("walker").Transform);
        // Without goneAt, goneAt - 1 is null too, so the steer has no limits. With 49 and 50 as
        // limits, a target 10 away no longer counts, and the second steer decides despite the
        // first one's weight of 100.
        steering.AddSteer(new SteerData(new Vector2(10, 0), new Steer(favour, goneAt - 1, goneAt), Weight: 100));
        steering.AddSteer(new SteerData(new Vector2(0, 10)));
        Assert.InRange(Vector2.Distance(new Vector2(x, z), steering.GetDesiredSteer(64, averageSampleStride: 0).Direction), 0, 0.05f);
    }

    [Fact]
    public void A_steered_fighter_heads_one_unit_that_way_and_stays_without_steers()
    {
        using var fight = new Skirmish();
        var walker = fight.Party(mana: 0, [[]]).Members[0].Movement;
        walker.AddSteeringBehaviour(new SteerData(walker.Transform.Position + new Vector3(0, 0, 9)));
        walker.ApplyAccumulatedSteeringBehaviours();
        // The steer points 9 units away, but the navigation target lies only one unit along that
        // direction.
        Assert.InRange(Vector3.Distance(walker.Transform.Position + Vector3.UnitZ, walker.NavigationTarget!.Value), 0, 0.01f);
        // Applying uses up the steers, so they have to be added again before each call. With none
        // left the fighter's target is its own position and LastSteer is null.
        walker.ApplyAccumulatedSteeringBehaviours();
        Assert.Equal((walker.Transform.Position, null), (walker.NavigationTarget, walker.LastSteer));
    }

    [Fact]
    public void A_receiver_follows_the_best_hint_that_is_neither_inhibited_nor_switched_off()
    {
        using var fight = new Skirmish();
        var receiver = fight.Add<PositionHintReceiver>();
        // The positions differ in X, so the X that the receiver reports tells which hint won: 4
        // for far, which has the higher priority, and 1 for near.
        var (near, far) = (fight.Add<PositionHint>(), fight.Add<PositionHint>().With("priority", 5));
        (near.Transform.Position, far.Transform.Position) = (new Vector3(1, 0, 0), new Vector3(4, 0, 0));
        var veto = far.Object.Add<Veto>();
        var group = new SceneObject("group");
        // Only near belongs to the group, so switching the group off silences it without touching
        // its own object. As far is still vetoed by then, no hint is left and the target falls
        // back to 0.
        group.Add<BehaviourHintGroup>().With("hints", new AbstractBehaviourHint[] { near });
        group.MoveToScene(near.Object.Scene!);
        foreach (var hint in (PositionHint[])[near, far])
        {
            var link = fight.Add<ApplyPositionHintToSpecificTarget>();
            link.SetHint(hint);
            link.SetReceiver(receiver);
        }

        Assert.Equal(4, Target());
        veto.Holds = true;
        Assert.Equal(1, Target());
        group.Active = false;
        Assert.Equal(0, Target());

        float Target()
        {
            // The links pass hints on as the fight runs, so time must pass before the target is
            // read.
            fight.For(0.05f);
            return receiver.TargetPosition.X;
        }
    }

    [Fact]
    public void A_zone_tells_when_the_whole_party_is_in_and_out_and_ends_with_its_last_state()
    {
        using var fight = new Skirmish();
        var heroes = fight.Party(mana: 0, [[], []]).Members.Select(static hero => hero.Object.Get<Collider>()!).ToArray();
        var (lamp, lever) = (fight.Add<PositionHint>().Object, new Lever());
        lamp.Active = false;
        // The states are set before the zone joins a scene through its volume.
        var zone = new CombatZone().With("states", new List<CombatZoneState>
        {
            new() { OnEnter = Switch(lamp, true), OnLeave = Switch(lamp, false), CompleteConditions = [lever] },
        });
        var volume = new SceneObject("zone");
        volume.Add(zone);
        volume.MoveToScene(lamp.Scene!);
        bool complete = false;
        using var watch = zone.IsCombatZoneComplete.Subscribe(value => complete = value);

        zone.OnEntered(heroes[0]);
        Assert.False(lamp.Active);
        zone.OnEntered(heroes[1]);
        // One hero leaving does not end the state: it begins when both are in and is left only
        // when both are out.
        zone.OnLeft(heroes[0]);
        Assert.True(lamp.Active);
        zone.OnLeft(heroes[1]);
        Assert.Equal((false, false), (lamp.Active, complete));
        // Leaving alone did not complete the zone. The condition does, even though nobody is
        // inside any more.
        lever.Pulled.Value = true;
        Assert.True(complete);

        bool emptyZoneComplete = false;
        // A zone without states counts as complete as soon as somebody subscribes.
        using var second = fight.Add<CombatZone>().IsCombatZoneComplete.Subscribe(value => emptyZoneComplete = value);
        Assert.True(emptyZoneComplete);

        // Writes a call that sets Active on the target. The constructor of AuthoredCall is not
        // public, hence the Activator, and the property is named as text, which the compiler does
        // not check.
        static AuthoredCalls Switch(SceneObject target, bool on) => AuthoredCalls.FromWritten(
            [((AuthoredCall)Activator.CreateInstance(typeof(AuthoredCall), nonPublic: true)!).With("target", target)
                .With("method", "Active").With("argument", on)]);
    }

    [Fact]
    public void Regeneration_tells_of_each_tick()
    {
        using var fight = new Skirmish();
        var hero = fight.Bystander();
        int ticks = 0;
        // Leaves out the first value that arrives, so that 3.1 seconds give exactly three ticks,
        // about one a second.
        using var watch = hero.OnRegenTick.Skip(1).Subscribe(_ => ticks++);
        hero.AddStatModifier(Stat.HealthRegen, 5, isMultiplier: false, modifyBase: true);
        fight.For(3.1f);
        Assert.Equal(3, ticks);
    }

    private sealed class Veto : AbstractHintInhibitor<PositionHintReceiver>
    {
        public bool Holds { get; set; }

        /// <summary>
        /// Gives the same answer for every receiver and is asked again as the fight runs, so
        /// flipping Holds takes effect without a new link.
        /// </summary>
        public override bool ShouldInhibitFor(PositionHintReceiver receiver) => Holds;
    }

    private sealed class Lever : ICompleteCondition
    {
        public CurrentValue<bool> Pulled { get; } = new(false);
        /// <summary>
        /// Hands out the value itself as the stream, so setting Pulled reaches the zone at once,
        /// with no frame in between.
        /// </summary>
        public Observable<bool> ConditionCompleteObservable => Pulled;
    }
}
