/*
 * Follows projectiles and blasts from launch to hit and checks that they leave the scene
 * afterwards. The helpers at the end build a template projectile and an ability that launches it
 * and deals damage on a hit. The tests then let time pass in steps chosen from distance and speed,
 * and read the health of the fighters. A fighter starts at 1000 and a full hit takes 100, so 900
 * means exactly one.
 */
using Engine.Objects;
using Engine.Physics;
using Talvik.Abilities;
using Talvik.Stats;

namespace Game.Tests.Abilities;

public class ProjectileTests
{
    /// <summary>A projectile touches its target before it arrives there, and both would let it hit.</summary>
    [Theory]
    [InlineData(TargetTrackingStyle.LookAt, true)]
    [InlineData(TargetTrackingStyle.LookAt, false)]
    [InlineData(TargetTrackingStyle.Bezier, true)]
    [InlineData(TargetTrackingStyle.Bezier, false)]
    public void A_projectile_hits_once(TargetTrackingStyle style, bool ignoresWalls)
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 6));
        var hero = fight.Hero(default,
            Shot(new ProjectileConfig
            {
                TrackingStyle = style,
                ProjectileSpeed = 6,
                ProjectileHeight = 2,
                Homing = true,
                IgnoreWorldCollisions = ignoresWalls
            }));
        hero.Casts(foe);
        // 6 metres at speed 6 take about a second, so after 0.7 the projectile is still under way.
        // The 2 seconds below leave ample time for a second hit, which would show as 800.
        fight.For(0.7f);
        Assert.Equal(1000, foe.Health);
        fight.For(2);
        Assert.Equal(900, foe.Health);
        Assert.Null(hero.Object.Scene!.Find<AbilityVisualEffectProjectile>());
    }

    [Fact]
    public void A_thrown_one_bursts_where_its_target_has_gone_and_hits_who_stands_near()
    {
        using var fight = new Skirmish();
        var (target, near, far) = (fight.Foe(new(0, 0, 5)), fight.Foe(new(3, 0, 8)), fight.Foe(new(-3, 0, 5)));
        var friend = fight.Hero(new(2, 0, 8));
        var hero = fight.Hero(default,
            Shot(new ProjectileConfig
            {
                TrackingStyle = TargetTrackingStyle.Bezier,
                ProjectileSpeed = 5,
                ProjectileHeight = 4,
                Homing = true,
                TriggerRadius = 2
            }));
        hero.Casts(target);
        fight.For(0.5f);
        // The target moves in mid-flight. From its new place the near foe is about 1.1 metres
        // away, within the trigger radius of 2, and the far one about 5.6.
        target.Transform.Position = new Vector3(2, 0, 7.5f);
        fight.For(1);
        // The second one struck loses 90 instead of 100. The friend stands half a metre from the
        // burst and loses nothing.
        Assert.Equal([900, 910, 1000, 1000], new[] { target, near, far, friend }.Select(fighter => fighter.Health));
    }

    [Theory]
    [InlineData(TargetTrackingStyle.LookAt)]
    [InlineData(TargetTrackingStyle.Bezier)]
    public void What_flies_when_its_caster_leaves_harms_nobody_and_does_not_stay(TargetTrackingStyle style)
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 5));
        var hero = fight.Hero(default, Shot(new ProjectileConfig { TrackingStyle = style, ProjectileSpeed = 5, Homing = true }));
        hero.Casts(foe);
        // The flight takes about a second, so at 0.3 the shot is in the air when its caster goes.
        fight.For(0.3f);
        Assert.Single(Flying(foe));
        hero.Object.Destroy();
        fight.For(2);
        // The scene is reached through the foe, because the hero has been destroyed.
        Assert.Empty(Flying(foe));
        Assert.Equal(1000, foe.Health);
    }

    [Fact]
    public void One_that_has_nowhere_to_go_does_not_stay()
    {
        using var fight = new Skirmish();
        // The launcher is given a projectile but no config of its own.
        var hero = fight.Hero(default, Shot(default, new AbilityMultiProjectileModule().With("projectile", Projectile())));
        hero.Casts(fight.Foe(new(0, 0, 5)));
        fight.For(1);
        Assert.Empty(Flying(hero));
    }

    [Fact]
    public void Showtime_holds_up_what_others_have_launched()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 5));
        var config = new ProjectileConfig { ProjectileSpeed = 5, Homing = true };
        var (star, other) = (fight.Hero(default, Shot(config)), fight.Hero(default, Shot(config)));
        other.Casts(foe);
        star.Casts(foe);
        fight.Frame();
        // Both shots are already in the air when the star's showtime begins. After 1.2 seconds
        // only the star's has covered its 5 metres.
        fight.Combat.RegisterShowTimeEvent(star, star.Ability());
        fight.For(1.2f);
        Assert.Equal(900, foe.Health);
        // Once showtime is over, the other shot flies on and needs less than the 1.2 seconds that
        // follow.
        fight.Combat.ClearShowTime();
        fight.For(1.2f);
        Assert.Equal(800, foe.Health);
    }

    [Fact]
    public void A_disc_visits_the_nearest_and_goes_on_when_one_has_gone()
    {
        using var fight = new Skirmish();
        // Seen from the hero the foes are 8, 2.8, 4.5 and 6.1 metres away, so the nearest three
        // are those at index 1, 2 and 3.
        BaseStats[] foes = [fight.Foe(new(0, 0, 8)), fight.Foe(new(2, 0, 2)), fight.Foe(new(-2, 0, 4)), fight.Foe(new(1, 0, 6))];
        var ability = Shot(default, new AbilityRicochetProjectileModule().With("projectile", Projectile())
            .With("config", new ProjectileConfig { ProjectileSpeed = 8, Homing = true }).With("maxBounces", 3));
        ability.TargetModule = new AbilityTargetGlobalModule().With("targetType", AbilityTargetType.Enemy).With("maxRange", 12f);
        var hero = fight.Hero(default, ability);
        hero.Casts();
        fight.For(0.1f);
        // After 0.1 seconds the disc has flown 0.8 metres and has not reached its first foe, so
        // the second stop vanishes before its turn.
        foes[2].Object.Destroy();
        fight.For(4);
        // The foe that has gone still uses up one of the three stops: the disc goes on to index 3,
        // and the one at 8 metres stays unhurt. The second hit takes 90.
        Assert.Equal([1000, 900, 910], new[] { foes[0], foes[1], foes[3] }.Select(foe => foe.Health));
        Assert.NotEqual(AbilityPhase.InProgress, hero.Ability().Phase);
        Assert.Null(hero.Object.Scene!.Find<AbilityVisualEffectProjectile>());
    }

    [Theory]
    [InlineData(AbilityShapes.Cone, "-45 0 45")]
    [InlineData(AbilityShapes.Sphere, "0 120 240")]
    public void Many_leave_in_the_shape_of_the_ability(AbilityShapes shape, string directions)
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 5));
        var ability = Shot(default,
            new AbilityMultiProjectileModule().With("projectile", Projectile())
                .With("config", new ProjectileConfig { ProjectileSpeed = 1, TrackingStyle = TargetTrackingStyle.NoTracking })
                .With("projectilesAmount", 3).With("waves", 2).With("delayBetweenWaves", 1))
            .Target("targetShape",
                shape == AbilityShapes.Cone ? new AbilityShapeCone { Angle = 90, Length = 5 } : new AbilityShapeSphere { OuterRadius = 5 });
        var hero = fight.Hero(default, ability);
        hero.Casts(foe);
        fight.For(0.5f);
        // Angles are brought into the range from -90 up to 270 before they are compared, so 315
        // reads as -45 while 240 stays 240.
        Assert.Equal(directions,
            string.Join(' ', Flying(hero).Select(projectile => MathF.Round((projectile.Transform.EulerAngles.Y + 90) % 360 - 90))));
        // The second wave starts a second after the first. At speed 1 the first three are still
        // flying, which makes six.
        fight.For(1);
        Assert.Equal(6, Flying(hero).Count);
    }

    [Fact]
    public void A_blast_hits_everybody_whom_it_touches()
    {
        using var fight = new Skirmish();
        // The blast has a radius of 2 and counts bodies, not their centres: at 2.2 metres the
        // foe's capsule still reaches into it, at 2.6 it does not. The friend stands inside and is
        // spared as an ally.
        var (inside, edge, outside, friend) = (fight.Foe(new(0, 0, 4)), fight.Foe(new(2.2f, 0, 4)), fight.Foe(new(2.6f, 0, 4)),
            fight.Hero(new(0, 0, 3)));
        var blast = new SceneObject("blast");
        blast.Add(new SphereCollider { Radius = 2, IsTrigger = true });
        var effect = (AbilityVisualEffect)blast.Add(new AbilityVisualEffectTrigger().With("visualsLingerTime", 0.5f));
        var hero = fight.Hero(default, Make.Ability(onCast: new AbilityVisualEffectModule().With("vfx", effect))
            .OnHit(new AbilityRawDamageModule().With("damage", 100)).Base("castType", AbilityCastType.AbilityPosition));
        hero.Casts(inside);
        fight.For(0.3f);
        Assert.Equal([900, 900, 1000, 1000], new[] { inside, edge, outside, friend }.Select(fighter => fighter.Health));
        // 0.8 seconds have now passed, more than the 0.5 for which the visuals linger.
        fight.For(0.5f);
        Assert.Null(hero.Object.Scene!.Find("blast"));
    }

    /// <summary>
    /// Looks only at the roots of the scene, so a projectile hung under another object would not be
    /// counted. Any fighter of the scene will do as argument. Roots without a projectile give null,
    /// which OfType drops.
    /// </summary>
    private static List<AbilityVisualEffectProjectile> Flying(BaseStats hero) =>
        [.. hero.Object.Scene!.Roots.Select(root => root.Get<AbilityVisualEffectProjectile>()).OfType<AbilityVisualEffectProjectile>()];

    /// <summary>
    /// Builds a template that is not part of the scene, so the searches above do not find it.
    /// </summary>
    private static AbilityVisualEffectProjectile Projectile()
    {
        var projectile = new SceneObject("projectile");
        projectile.Add(new SphereCollider { Radius = 0.2f, IsTrigger = true });
        return projectile.Add<AbilityVisualEffectProjectile>();
    }

    /// <summary>
    /// The config is used only for the default launcher. Whoever passes a launcher has to put the
    /// config into it, which is why such calls pass default here.
    /// </summary>
    private static Ability Shot(ProjectileConfig config, AbilityModule? launcher = null) =>
        Make.Ability(onCast: launcher ?? new AbilityProjectileModule().With("projectile", Projectile()).With("config", config))
            .OnHit(new AbilityDamageModule());
}
