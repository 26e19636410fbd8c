/*
 * Moves fighters by knockback and pull and checks where they come to rest. The hero stands at the
 * origin and the foe ahead on z, so in most cases the z coordinate alone tells the distance.
 * Limits come from a navigation floor in one test and from a collider in another.
 */
using Engine.Navigation;
using Engine.Objects;
using Engine.Physics;
using Talvik.Abilities;
using Talvik.Stats;

namespace Game.Tests.Abilities;

public class PushTests
{
    /// <summary>The hero stands at the middle of a room of 8 by 8 metres, the foe ahead.</summary>
    [Theory]
    [InlineData(1, 2, 0.3f, 3)]
    [InlineData(1, 2, 0, 3)]
    [InlineData(2, 50, 0.3f, 3.6f)] // walkers keep 0.4 away from walls
    [InlineData(2, 50, 0, 3.6f)]
    public void Nobody_is_pushed_off_the_floor(float from, float amount, float seconds, float to)
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, from));
        var hero = fight.Hero(default,
            Make.Ability(onCast: new AbilityKnockbackModule().With("knockbackAmount", amount).With("knockbackDuration", seconds)));
        var room = new SceneObject("room", hero.Object.Scene);
        room.Add(new NavigationSurface { Floor = [[new(-4, -4), new(4, -4), new(4, 4), new(-4, 4)]] });
        // A push along the foe's own facing would bring it back towards the hero, so the result
        // also shows that the direction comes from the caster.
        foe.Transform.Rotation = Angles.ToRotation(new Vector3(0, 180, 0)); // looks at whoever pushes
        hero.Casts(foe);
        fight.For(0.5f);
        Assert.Equal(to, foe.Transform.Position.Z, 0.25f);
        // The first check allows 0.25 either way. This one keeps the upper limit tight, as 3.6
        // must not be passed.
        Assert.InRange(foe.Transform.Position.Z, 0, 3.601f);
    }

    [Fact]
    public void A_wall_stops_a_body_at_its_skin_and_the_sturdy_stay()
    {
        using var fight = new Skirmish();
        var (foe, rock) = (fight.Foe(new(0, 0, 2)), fight.Foe(new(1, 0, 2)));
        rock.AddStatModifier(Stat.Sturdy, 1, isMultiplier: false, modifyBase: false);
        var push = Make.Ability(onCast: new AbilityKnockbackModule().With("knockbackAmount", 5f));
        push.TargetModule = new AbilityTargetGlobalModule().With("targetType", AbilityTargetType.Enemy).With("maxRange", 5f);
        var hero = fight.Hero(default, push);
        var wall = new SceneObject("wall", hero.Object.Scene);
        // The wall is 1 metre thick around z 4, so its near face lies at 3.5. The body stops 0.4
        // before it, at 3.1, where a free push would have ended at 7.
        wall.Transform.Position = new Vector3(0, 1, 4);
        wall.Add(new BoxCollider { Size = new Vector3(8, 2, 1) });
        hero.Casts();
        fight.For(0.5f);
        Assert.Equal(3.1f, foe.Transform.Position.Z, 0.01f);
        Assert.Equal(new Vector3(1, 0, 2), rock.Transform.Position);
    }

    /// <summary>
    /// A relative pull takes 2 off the distance of 5, the other kind brings the foe from 8 to a
    /// distance of 2. In the last row a foe at 3 is not moved, although that is more than 2.
    /// </summary>
    [Theory]
    [InlineData(true, 5, 2, 3)]
    [InlineData(false, 8, 2, 2)]
    [InlineData(false, 3, 2, 3)] // near enough
    public void A_pull_draws_by_a_distance_or_to_one(bool relative, float from, float amount, float to)
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0.2f, from));
        var hero = fight.Hero(default,
            Make.Ability(onCast: new AbilityPullModule().With("relativePull", relative).With("pullAmount", amount)));
        hero.Casts(foe);
        fight.For(0.5f);
        Assert.Equal(to, foe.Transform.Position.Z, 0.02f);
        // The foe starts slightly above the ground to show that a pull leaves its height alone.
        Assert.Equal(0.2f, foe.Transform.Position.Y);
    }
}
