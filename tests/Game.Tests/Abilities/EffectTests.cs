/*
 * Checks what a cast shows: where an effect appears, whom it follows, how fast it runs, when it
 * ends, and which animation the caster plays. A test builds a template effect, gives it to an
 * AbilityVisualEffectModule and casts; the module puts the effect into the hero's scene, where
 * Shown looks it up. Times are chosen to fall shortly before and after a spawn delay or a
 * duration. As Shown returns a single effect, a test should have no more than one in the scene
 * when it looks.
 */
using Engine.Figures;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Presentation.Effects;
using Talvik.Stats;

namespace Game.Tests.Abilities;

public class EffectTests
{
    /// <summary>
    /// The foe stands at z = 3 and the hero at 0, so the expected z also tells whose place was
    /// taken. The last case shows that an override of Self wins over a cast aimed at a target.
    /// </summary>
    [Theory]
    [InlineData(AbilityCastType.Target, VfxPositionOverrides.Auto, 3)]
    [InlineData(AbilityCastType.Self, VfxPositionOverrides.Auto, 0)]
    [InlineData(AbilityCastType.AbilityPosition, VfxPositionOverrides.Auto, 3)]
    [InlineData(AbilityCastType.Target, VfxPositionOverrides.Self, 0)]
    public void An_effect_appears_where_the_ability_lands_and_ends_by_itself(AbilityCastType cast, VfxPositionOverrides place, float ahead)
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 3));
        var module = new AbilityVisualEffectModule().With("vfx", Flash(1)).With("overridePosition", place).With("spawnDelay", 0.2f);
        var hero = fight.Hero(default, Make.Ability(onCast: module).Base("castType", cast));
        hero.Casts(foe);
        fight.For(0.1f);
        Assert.Null(Shown(hero));
        fight.For(0.2f);
        Assert.Equal(ahead, Shown(hero)!.Transform.Position.Z);
        Assert.Equal(ahead > 0 ? foe : hero, Shown(hero)!.AbilityTarget);
        // This reaches 1.3 seconds after the cast. The flash came at about 0.2 and lingers for 1,
        // so it must have gone by itself.
        fight.For(1);
        Assert.Null(Shown(hero));
    }

    /// <summary>
    /// The first cast is stopped at 0.1, before the spawn delay of 0.2 is over, so nothing may
    /// appear later either. The second is left to show its flash, which would linger for 5 seconds;
    /// that it is gone one frame after the hero's death can only come from persistAfterDeath being
    /// false.
    /// </summary>
    [Fact]
    public void Whoever_is_stopped_shows_nothing_and_what_may_not_outlive_its_caster_goes()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 3));
        var hero = fight.Hero(default, Make.Ability(recast: 0.1f,
            onCast: new AbilityVisualEffectModule().With("vfx", Flash(5)).With("spawnDelay", 0.2f).With("persistAfterDeath", false)));
        hero.Casts(foe);
        fight.For(0.1f);
        hero.Set().CancelAbilities(cancelledByDeath: false);
        fight.For(0.3f);
        Assert.Null(Shown(hero));
        hero.Casts(foe);
        fight.For(0.5f);
        Assert.NotNull(Shown(hero));
        hero.SetHealth(0);
        fight.Frame();
        Assert.Null(Shown(hero));
    }

    /// <summary>
    /// The caster runs at a tenth of normal speed, and so does the flash. The override duration of
    /// 1 is not stretched by that: the effect is gone 1.1 seconds after the cast, where a slowed
    /// one would take about 10. The sphere's radius of 2.5 becomes the ring's scale in x and z,
    /// while its height stays 1.
    /// </summary>
    [Fact]
    public void An_effect_goes_at_its_casters_pace_and_covers_the_ability()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 3));
        var ground = new SceneObject("ground");
        var ring = new SceneObject("ring", ground);
        // Flash is here a component type; the method of the same name at the end of the class
        // builds a whole effect.
        ring.Add<Flash>();
        var effect = (AbilityVisualEffect)ground.Add(new AbilityVisualEffectArea().With("abilityEffectArea", new[] { ring })
            .With("useOverrideDuration", true).With("overrideDuration", 1f));
        var hero = fight.Hero(default, Make.Ability(onCast: new AbilityVisualEffectModule().With("vfx", effect))
            .Target("targetShape", new AbilityShapeSphere { OuterRadius = 2.5f }));
        hero.AddStatModifier(Stat.TimeScale, 0.1f, isMultiplier: true, modifyBase: true);
        hero.Casts(foe);
        fight.For(0.1f);
        var shown = Shown(hero)!.Object.GetBelow<Flash>()!;
        Assert.Equal((0.1f, new Vector3(2.5f, 1, 2.5f)), (shown.Speed, shown.Transform.LocalScale));
        Assert.NotEqual(Engine.Values.Colour.White, shown.Colour);
        fight.For(1);
        Assert.Null(Shown(hero));
    }

    /// <summary>
    /// At half speed an animation of 0.5 seconds takes 1, and the ability waits for it: still
    /// InProgress at 0.9, in Cooldown at 1.1. The foe stands along x, so facing it means a yaw of
    /// 90 degrees.
    /// </summary>
    [Fact]
    public void A_cast_turns_its_caster_and_lasts_as_long_as_it_is_seen()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(3, 0, 0));
        var hero = fight.Hero(default,
            Make.Ability(onCast: new AbilityAnimationModule().With("animationType", AnimationHandling.Clip).With("animationString", "Cast")
            .With("useAnimationLengthOverride", true).With("animationLengthOverride", 0.5f).With("waitForAnimationFinish", true)
            .With("faceFirstTarget", true)));
        hero.AddStatModifier(Stat.TimeScale, 0.5f, isMultiplier: true, modifyBase: true);
        fight.Frame();
        hero.Casts(foe);
        fight.For(0.9f);
        Assert.Equal(("Cast", AbilityPhase.InProgress), (hero.Object.Get<Animator>()!.States.Current.Name, hero.Ability().Phase));
        Assert.Equal(90, hero.Transform.EulerAngles.Y, 0.1f);
        fight.For(0.2f);
        Assert.Equal(AbilityPhase.Cooldown, hero.Ability().Phase);
    }

    /// <summary>
    /// The aura has no duration of its own here. It lives as long as the buff beside it keeps the
    /// ability going, which is 1 second, and is gone at 1.2.
    /// </summary>
    [Fact]
    public void An_aura_follows_its_target_as_long_as_the_ability_lasts()
    {
        using var fight = new Skirmish();
        var foe = fight.Foe(new(0, 0, 3));
        var aura = (AbilityVisualEffect)new SceneObject("aura")
            .Add(new AbilityVisualEffectObject().With("offset", Vector3.UnitY).With("useAbilitySizeAsScale", true));
        var hero = fight.Hero(default, Make.Ability(onCast:
            [new AbilityBuffModule().With("duration", 1f), new AbilityVisualEffectModule().With("vfx", aura)])
            .Target("targetShape", new AbilityShapeSphere { OuterRadius = 2 }));
        hero.Casts(foe);
        fight.For(0.5f);
        foe.Transform.Position = new(4, 0, 3);
        // No frame runs between moving the foe and this check, so the aura has to follow at once.
        // The offset lifts it by 1, and the radius of 2 becomes its scale.
        Assert.Equal((new(4, 1, 3), new(2)), (Shown(hero)!.Transform.Position, Shown(hero)!.Transform.LocalScale));
        fight.For(0.7f);
        Assert.Null(Shown(hero));
    }

    /// <summary>
    /// The party casts the summon, not a single hero, so both members are asked to play the clip.
    /// The one who died must stay in its own animation.
    /// </summary>
    [Fact]
    public void A_summon_is_called_by_all_who_still_stand()
    {
        using var fight = new Skirmish();
        var party = fight.Party(mana: 0, [], []);
        var call = party.PartyAbilitySet.SetSummon(Make.Ability(onCast:
            new AbilityGroupAnimationModule().With("animationType", AnimationHandling.Clip).With("animationString", "Cast")))!;
        party.Members[0].Stats.SetHealth(0);
        Assert.True(party.PartyAbilitySet.TryAbility(call, target: null));
        fight.For(0.1f);
        Assert.Equal(["Die", "Cast"], party.Members.Select(static member => member.Object.Get<Animator>()!.States.Current.Name));
    }

    /// <summary>
    /// Finds an effect in the scene the hero belongs to, or null. The template from Flash is
    /// created without a scene, so it is not found in place of a spawned one.
    /// </summary>
    private static AbilityVisualEffect? Shown(BaseStats hero) => hero.Object.Scene!.Find<AbilityVisualEffect>();

    private static AbilityVisualEffect Flash(float seconds) =>
        (AbilityVisualEffect)new SceneObject("flash").Add(new AbilityVisualEffectOneShot().With("visualsLingerTime", seconds));
}
