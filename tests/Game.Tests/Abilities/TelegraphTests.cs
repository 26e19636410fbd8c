/*
 * Checks the floor signs that announce an ability: their size, fill and colour, how long they
 * last, and which positions they mark. Most tests build a sign with Disc, let an ability show it
 * through its channel modules, start the cast in a Skirmish and move time on with fight.For.
 * Announce does the casting where the details of the fight don't matter, and Sign then looks up
 * the sign in the caster's scene. Expected values follow from the cast time, the linger time and
 * the measures of the target shape, so these have to be changed together. The last test leaves
 * abilities out and works on the wall-clipped mesh directly.
 */
using Engine.Objects;
using Engine.Physics;
using Engine.Rendering;
using Talvik.Abilities;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Game.Tests.Abilities;

public class TelegraphTests
{
    /// <summary>
    /// Each row holds a shape, the expected scale of the sign, its inner radius as a share of the
    /// outer one, and its angle as a share of the full circle. The sphere gives 2 / 4 = 0.5, the
    /// cone 90 / 360 = 0.25. A plain AbilityShape has no extent, so its sign shrinks to a scale of
    /// zero.
    /// </summary>
    public static TheoryData<AbilityShape, Vector3, float, float> Shapes => new()
    {
        { new AbilityShapeSphere { InnerRadius = 2, OuterRadius = 4 }, new(4, 1, 4), 0.5f, 1 },
        { new AbilityShapeCone { Angle = 90, Length = 3 }, new(3, 1, 3), 0, 0.25f },
        { new AbilityShapeRectangle { Width = 2, Height = 6 }, new(2, 1, 6), 0, 1 },
        { new AbilityShape(), Vector3.Zero, 0, 1 },
    };

    [Theory, MemberData(nameof(Shapes))]
    public void A_sign_on_the_floor_covers_the_ability_and_is_full_when_it_lands(AbilityShape shape, Vector3 size, float hole, float part)
    {
        using var fight = new Skirmish();
        var caster = Announce(fight, Disc(), shape, AbilityCastType.AbilityPosition);
        var sign = Sign(caster)!;
        // The cast is aimed at the foe whom Announce puts at (0, 0, 3), so the sign has to lie
        // there and not at the caster.
        Assert.Equal((size, new Vector3(0, 0, 3)), (sign.Transform.LocalScale, sign.Transform.Position));
        Assert.Equal((hole, part), (sign.Material.GetFloat("_InsideRadius"), sign.Material.GetFloat("_Angle")));
        Assert.Equal(SpriteMask.Burst, (SpriteMask)sign.Material.GetInt("_MainTex"));
        fight.For(1);
        // One second of the two-second cast has passed, hence half full.
        Assert.Equal(0.5f, sign.Material.GetFloat("_GradientFill"), 0.02f);
        // This makes 2.3 s: the cast is over at 2 s, but the linger time of 0.5 s from Disc keeps
        // the sign until 2.5 s. The next step reaches 2.7 s, when it must be gone.
        fight.For(1.3f);
        Assert.Equal(1, sign.Material.GetFloat("_GradientFill"));
        Assert.NotNull(Sign(caster)); // it lingers
        fight.For(0.4f);
        Assert.Null(Sign(caster));
    }

    [Theory]
    [InlineData(VfxPositionOverrides.AbilityPosition)]
    [InlineData(VfxPositionOverrides.Self)]
    public void The_ring_of_a_foe_has_the_colour_of_danger_also_when_it_lies_around_the_foe(VfxPositionOverrides position)
    {
        using var fight = new Skirmish();
        var slam = Make.Ability(castTime: 2).Base("castType", AbilityCastType.Self);
        var ring = Disc().Get<AbilityCircularTelegraph>()!;
        slam.OnChannelModules.Add(new AbilityVisualEffectModule().With("vfx", ring).With("overridePosition", position));
        var foe = fight.Foe(default, slam);

        foe.Ability().StartChannelling(null);

        // The expected colour is read from the fight's own configuration, so a new palette doesn't
        // break the test.
        var danger = fight.Get<DamageDisplayConfig>().GetFactionColourConfig(true).TelegraphColour;
        Assert.Equal(danger, Sign(foe)!.Material.GetColour("_Tint"));
    }

    /// <summary>
    /// Shape, turn of the foe in degrees, a point just inside and one just outside. The cone of 90
    /// degrees opens 45 to each side: (2, 2.1) is about 44 degrees off its axis, (2.2, 1.9) about
    /// 49. A turn of 90 points the axis from +Z to +X. The rectangle begins at the foe and reaches
    /// one metre to each side, so after a turn of 180 the point (0, 0, 1) lies behind it.
    /// </summary>
    public static TheoryData<AbilityShape, float, Vector3, Vector3> Edges => new()
    {
        { new AbilityShapeSphere { OuterRadius = 3 }, 0, new(2.95f, 0, 0), new(3.2f, 0, 0) },
        { new AbilityShapeSphere { OuterRadius = 3 }, 0, new(-2, 0, 2), new(-2.3f, 0, 2.3f) },
        { new AbilityShapeCone { Angle = 90, Length = 4 }, 0, new(0, 0, 3.95f), new(0, 0, 4.2f) },
        { new AbilityShapeCone { Angle = 90, Length = 4 }, 0, new(2, 0, 2.1f), new(2.2f, 0, 1.9f) },
        { new AbilityShapeCone { Angle = 90, Length = 4 }, 90, new(2, 0, -1.9f), new(1.9f, 0, 2.2f) },
        { new AbilityShapeRectangle { Width = 2, Height = 6 }, 0, new(0.95f, 0, 5), new(1.2f, 0, 5) },
        { new AbilityShapeRectangle { Width = 2, Height = 6 }, 180, new(0, 0, -5.9f), new(0, 0, 1) },
    };

    /// <summary>A hand's breadth beside the edge is outside, and so is whoever comes when it is over.</summary>
    [Theory, MemberData(nameof(Edges))]
    public void Whoever_stands_in_the_sign_is_marked_and_hit_and_nobody_else(AbilityShape shape, float turn, Vector3 inside, Vector3 outside)
    {
        using var fight = new Skirmish();
        var (struck, spared) = fight.Party(mana: 0, [], []).Members is [var one, var other] ? (one, other) : default;
        // The effect of the cast itself has a trigger of radius 3 that lingers for 0.5 s. It
        // doesn't match the target shapes, so the health at the end shows that the shape decides
        // who is hit.
        var blast = new SceneObject("blast");
        blast.Add(new SphereCollider { Radius = 3, IsTrigger = true });
        var slam = Make.Ability(castTime: 1, onCast: new AbilityVisualEffectModule()
                .With("vfx", (AbilityVisualEffect)blast.Add(new AbilityVisualEffectTrigger().With("visualsLingerTime", 0.5f))))
            .OnHit(new AbilityRawDamageModule().With("damage", 100)).Base("castType", AbilityCastType.Self)
            .Target("targetType", AbilityTargetType.Enemy).Target("targetShape", shape);
        slam.OnChannelModules.Add(new AbilityVisualEffectModule().With("vfx", Disc().Get<AbilityVisualEffect>()));
        var foe = fight.Foe(default, slam);
        foe.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn * MathF.PI / 180);
        foe.Ability().StartChannelling(null);
        (struck.Transform.Position, spared.Transform.Position) = (outside, inside);
        // The first look comes with the heroes the other way round: the one to be spared stands
        // inside and is marked. Being marked early must not cost any health.
        fight.For(0.1f);
        Assert.Equal([spared.Transform.Position], Sign(foe)!.Struck);
        // Without this the cast of one second would be over at the second look, 1.4 s after its
        // start.
        foe.Ability().HoldBack(2.2f);
        fight.For(1.2f);
        (struck.Transform.Position, spared.Transform.Position) = (inside, outside);
        fight.For(0.1f);
        Assert.Equal([struck.Transform.Position], Sign(foe)!.Struck); // as long as the blow waits for somebody
        fight.For(1);
        // At 2.4 s the blow has landed, and now both heroes stand on the same spot. Only the one
        // who was there in time may have lost health.
        spared.Transform.Position = inside;
        fight.For(0.3f);
        // Health lost by each: the full 100 for the first, nothing for the second.
        Assert.Equal([100, 0], new[] { struck, spared }.Select(static hero => hero.Stats.GetMaxHealth() - hero.Stats.Health));
    }

    [Fact]
    public void A_blow_that_chooses_whom_it_hits_marks_them_wherever_they_stand()
    {
        using var fight = new Skirmish();
        var (weak, strong) = fight.Party(mana: 0, [], []).Members is [var one, var other] ? (one, other) : default;
        (weak.Transform.Position, strong.Transform.Position) = (new(1, 0, 0), new(0, 0, 9));
        // Halving the health of the near hero makes the far one the only right choice for
        // HighestHealth.
        weak.Stats.SetHealth(strong.Stats.Health / 2);
        var call = Make.Ability(castTime: 2).OnHit(new AbilityRawDamageModule().With("damage", 100)).Base("castType", AbilityCastType.Self);
        // The target shape has a radius of 1 and the chosen hero stands 9 m away, within the range
        // of 20. A mark that went by the area of the sign would miss him.
        call.TargetModule = new AbilityTargetGlobalModule().With("targetType", AbilityTargetType.Enemy).With("maxRange", 20f)
            .With("targetPriortyList", new List<AutoTargetPriority> { AutoTargetPriority.HighestHealth })
            .With("limitTargets", true).With("maxTargets", 1).With("targetShape", new AbilityShapeSphere { OuterRadius = 1 });
        call.OnChannelModules.Add(new AbilityVisualEffectModule().With("vfx", Disc().Get<AbilityVisualEffect>()));
        var foe = fight.Foe(default, call);
        foe.Ability().StartChannelling(null);
        fight.For(0.1f);
        Assert.Equal([strong.Transform.Position], Sign(foe)!.Struck);
    }

    [Fact]
    public void A_blow_around_its_caster_is_called_off_by_their_death()
    {
        using var fight = new Skirmish();
        var caster = Announce(fight, Disc(), new AbilityShapeSphere { OuterRadius = 2 }, AbilityCastType.Self);
        fight.For(0.5f);
        caster.SetHealth(0);
        // At 1.1 s the two-second cast would still be running, so only the death can have removed
        // the sign. The 0.6 s since then also outlast its linger time of 0.5 s.
        fight.For(0.6f);
        Assert.Null(Sign(caster));
    }

    [Fact]
    public void A_strip_fills_along_its_length()
    {
        using var fight = new Skirmish();
        SceneObject strip = new("strip"), area = new("area", strip), fill = new("fill", strip);
        strip.Add(new AbilityTelegraph().With("abilityEffectArea", area).With("abilityEffectTelegraph", fill));
        var caster = Announce(fight, strip, new AbilityShapeRectangle { Width = 2, Height = 6 }, AbilityCastType.AbilityPosition);
        // The fill is looked up below the telegraph in the caster's scene, since that is the one
        // the cast moves.
        var shown = caster.Object.Scene!.Find<AbilityTelegraph>()!.Object.Find("fill")!.Transform;
        // Rounding Z down lets the fill have grown a little already, while the width must be exact
        // from the start.
        Assert.Equal(new Vector3(2, 1, 0), shown.LocalScale with { Z = MathF.Floor(shown.LocalScale.Z) });
        fight.For(1);
        // Half of the cast has passed, so the fill covers 3 of the 6 m.
        Assert.Equal(3, shown.LocalScale.Z, 0.1f);
        fight.For(1.1f);
        Assert.Null(caster.Object.Scene.Find<AbilityTelegraph>());
    }

    [Fact]
    public void An_area_that_ends_at_walls_is_a_circle_without_what_lies_behind_them()
    {
        using var fight = new Skirmish();
        var area = fight.Add<DynamicTelegraphMesh>();
        area.SetupMesh(radius: 4, LayerMask.All);
        area.UpdateMesh();
        // The tangent points lie outside the circle, at the corners of the square around it. That
        // is why the area below is 8 * 8 = 64 and not that of the circle.
        Assert.Equal(8, area.Outline.Count); // four quarters, each with the point where its tangents meet
        Assert.Equal(64, Covered(area.Mesh), 0.1f); // the square around the circle

        var wall = fight.Add<BoxCollider>();
        // The wall is one metre deep around z = 2.5, so its near face is at z = 2, where the
        // outline has to stop.
        wall.Transform.Position = new Vector3(0, 0, 2.5f);
        wall.Size = new Vector3(2, 2, 1);
        area.UpdateMesh();
        // The wall reaches to x = 1 on both sides. Staying below 0.9 leaves out the points where
        // the outline jumps past its edges.
        var before = area.Outline.Where(point => MathF.Abs(point.X) < 0.9f && point.Z > 0).ToArray();
        Assert.NotEmpty(before);
        Assert.All(before, point => Assert.Equal(2, point.Z, 0.05f));
        Assert.Contains(area.Outline, point => point.Z < -3.9f);
        Assert.InRange(Covered(area.Mesh), 16 * MathF.PI - 6, 62);
        // The centre of the mesh has the coordinates (0.5, 0.5) and the rim is 0.5 away. The wall
        // at 2 of 4 m therefore gives 0.5 + 0.25 = 0.75.
        Assert.Contains(area.Mesh.Uvs, uv => Vector2.Distance(uv, new Vector2(0.5f, 0.75f)) < 0.01f); // the wall, half way to the rim

        // A triangle that faces down counts against the others.
        static float Covered(FanMesh mesh) =>
            mesh.Indices.Chunk(3).Sum(corners => Vector3.Cross(mesh.Vertices[corners[1]], mesh.Vertices[corners[2]]).Y / 2);
    }

    /// <summary>Somebody begins a cast of two seconds at a foe three metres ahead.</summary>
    private static BaseStats Announce(Skirmish fight, SceneObject sign, AbilityShape shape, AbilityCastType castType)
    {
        var ability = Make.Ability(castTime: 2).Base("castType", castType).Base("telegraphTexture", SpriteMask.Burst)
            .Target("targetShape", shape);
        // The sign hangs on the channel modules, so it appears when the cast begins and not when
        // it lands.
        ability.OnChannelModules.Add(new AbilityVisualEffectModule().With("vfx", sign.Get<AbilityVisualEffect>()));
        var caster = fight.Hero(default, ability);
        caster.Casts(fight.Foe(new(0, 0, 3)));
        return caster;
    }

    /// <summary>
    /// Ring, ground sign and telegraph share one object, which is made outside any scene. The
    /// linger time of 0.5 s is what the waiting times in the tests count on.
    /// </summary>
    private static SceneObject Disc()
    {
        var disc = new SceneObject("disc");
        disc.Add(new AbilityCircularTelegraph().With("ring", disc.Add<BlowRing>()).With("abilityEffectArea", disc.Add<GroundSign>())
            .With("visualsLingerTime", 0.5f));
        return disc;
    }

    /// <summary>
    /// Null when no sign is left, which is how the tests see that it ended. It doesn't tell signs
    /// apart, so a test should have just one in its scene.
    /// </summary>
    private static GroundSign? Sign(BaseStats caster) => caster.Object.Scene!.Find<GroundSign>();
}
