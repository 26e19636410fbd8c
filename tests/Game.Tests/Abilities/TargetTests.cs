/*
 * Checks whom an ability picks, whom it may aim at and which ground its shape covers. These tests
 * ask the target modules and shapes directly, so no cast is started and no time passes. The
 * expected fighters follow from the distances, health and tags set up in each test.
 */
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Stats;

namespace Game.Tests.Abilities;

public class TargetTests
{
    private static readonly EntityTag Tank = new();

    /// <summary>Three foes: one near at the side, one ahead and hurt, one far behind with a tag.</summary>
    [Theory]
    [InlineData("side", AutoTargetPriority.Closest)]
    [InlineData("behind", AutoTargetPriority.Furthest)]
    [InlineData("ahead", AutoTargetPriority.MostWounded)]
    [InlineData("ahead", AutoTargetPriority.LowestHealth)]
    [InlineData("behind", AutoTargetPriority.EntityTags)]
    [InlineData("behind", AutoTargetPriority.EntityTags, AutoTargetPriority.Closest)]
    [InlineData("side", AutoTargetPriority.MostTargets)]
    [InlineData("ahead")] // the most obvious
    [InlineData("side", AutoTargetPriority.HighestHealth)] // equals keep their order
    public void The_best_target_has_most_of_what_counts(string expected, params AutoTargetPriority[] priorities)
    {
        using var fight = new Skirmish();
        // The order of these entries is the order in which the foes join the fight, and ties
        // depend on it.
        var places = new Dictionary<string, BaseStats>
        {
            ["side"] = fight.Foe(new(2, 0, 0)),
            ["ahead"] = fight.Foe(new(0, 0, 3)),
            ["behind"] = fight.Foe(new(0, 0, -8)),
        };
        // 300 of 1000 makes this foe the lowest both in share and in points.
        places["ahead"].SetHealth(300);
        places["behind"].AddEntityTag(Tank);
        var hero = fight.Hero(default, Make.Ability()
            .Target("targetPriortyList", priorities.ToList())
            .Target("priorityEntityTags", new List<EntityTag> { Tank })
            .Target("targetShape", new AbilityShapeSphere { OuterRadius = 4 }));
        Assert.Same(places[expected], hero.Ability().TargetModule.CheckForTarget());
    }

    [Fact]
    public void Only_those_count_who_can_be_aimed_at()
    {
        using var fight = new Skirmish();
        // The range of 5 includes its limit and is measured between positions: 5 is in reach and
        // 5.01 is not.
        var (atTheEdge, beyond, hidden, fallen) = (fight.Foe(new(0, 0, 5)), fight.Foe(new(0, 0, 5.01f)), fight.Foe(new(1, 0, 0)),
            fight.Foe(new(2, 0, 0)));
        hidden.AddStatModifier(Stat.Untargetable, 1, isMultiplier: false, modifyBase: false);
        fallen.SetHealth(0);
        var friend = fight.Hero(new(1, 0, 1));
        var hero = fight.Hero(default, Make.Ability(range: 5), Make.Ability(range: 5, type: AbilityType.BasicAttack),
            Make.Ability(range: 5).Target("targetType", AbilityTargetType.Ally | AbilityTargetType.Self));
        // Gives one answer per fighter in this fixed order, which the expected rows below follow.
        bool[] Valid(int index) => [.. new[] { atTheEdge, beyond, hidden, fallen, friend, hero }.Select(hero.Ability(index).IsValidTarget)];

        Assert.Equal([true, false, false, false, false, false], Valid(0));
        Assert.Equal([true, false, true, false, false, false], Valid(1)); // what hides from magic does not hide from fists
        Assert.Equal([false, false, false, false, true, true], Valid(2));
    }

    [Fact]
    public void An_ability_for_all_takes_the_best_of_those_in_range()
    {
        using var fight = new Skirmish();
        BaseStats[] foes = [fight.Foe(new(0, 0, 3)), fight.Foe(new(0, 0, 1)), fight.Foe(new(0, 0, 9)), fight.Foe(new(0, 0, 2))];
        var ability = Make.Ability();
        ability.TargetModule = new AbilityTargetGlobalModule().With("targetType", AbilityTargetType.Enemy).With("maxRange", 5f)
            .With("targetPriortyList", new List<AutoTargetPriority> { AutoTargetPriority.Closest }).With("limitTargets", true)
            .With("maxTargets", 2);
        // The foe at 9 metres is out of range. Of those at 3, 1 and 2 the limit keeps the two
        // closest, and the best comes first.
        Assert.Equal([foes[1], foes[3]], fight.Hero(default, ability).Ability().TargetModule.GetTargets(null));
    }

    /// <summary>
    /// For a cone the first number is an angle in degrees, for the other shapes a distance to the
    /// side. The sphere leaves out its rim at 2, while the rectangle includes its far corner at 0.5
    /// and 2 but not its starting point.
    /// </summary>
    [Theory]
    [InlineData(AbilityShapes.Sphere, 0, 1.9f, true)]
    [InlineData(AbilityShapes.Sphere, 0, 2, false)]
    [InlineData(AbilityShapes.Rectangle, 0, 0, false)]
    [InlineData(AbilityShapes.Rectangle, 0.5f, 2, true)]
    [InlineData(AbilityShapes.Rectangle, 0.6f, 1, false)]
    [InlineData(AbilityShapes.Cone, 40, 1.9f, true)]
    [InlineData(AbilityShapes.Cone, 50, 1.9f, false)]
    public void A_shape_knows_its_ground(AbilityShapes kind, float aside, float ahead, bool inside)
    {
        AbilityShape shape = kind switch
        {
            AbilityShapes.Sphere => new AbilityShapeSphere { OuterRadius = 2 },
            AbilityShapes.Rectangle => new AbilityShapeRectangle { Width = 1, Height = 2 },
            _ => new AbilityShapeCone { Angle = 90, Length = 2 },
        };
        // Turns a point straight ahead around the vertical axis. A cone of 90 degrees reaches 45
        // to either side, so 40 is inside and 50 outside at the same distance.
        var point = kind == AbilityShapes.Cone ? Vector3.Transform(new Vector3(0, 0, ahead), Angles.ToRotation(new Vector3(0, aside, 0)))
            : new Vector3(aside, 0, ahead);
        Assert.Equal(inside, shape.ContainsPoint(point));
    }
}
