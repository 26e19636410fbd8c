/*
 * Looks at what a blow, a death, a revival or a status effect does to the look and place of a
 * body. Some tests build a bare fighter in a Skirmish through the Fighter helper and read its
 * material; others use QuietFight or Play, with foes from the game's own content, where movement
 * and animation matter. Health changes go in through ModifyHealth, then the test moves time on and
 * reads colours, fades or positions. The seconds given to For are thus part of what is expected,
 * and changing an effect's duration can break them.
 */
using Engine.Cameras;
using Engine.Content;
using Engine.Figures;
using Engine.Objects;
using Engine.Rendering;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Presentation.Effects;
using Talvik.Presentation.Entities;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Presentation;

public class EntityEffectTests
{
    [Fact]
    public void Who_is_hit_flashes_for_a_moment()
    {
        using var fight = new Skirmish();
        var (fighter, body) = Fighter(fight);
        Hurt(fighter, 10);
        fight.For(0.1f);
        Assert.InRange(body.Material.GetColour("_EmissionColor").R, 0.5f, 1);
        fight.For(0.2f);
        // By now 0.3 seconds have passed since the hit. The colour is compared exactly, so the
        // flash has to be over and not merely faint.
        Assert.Equal(Colour.Clear, body.Material.GetColour("_EmissionColor"));
    }

    [Fact]
    public void Whoever_is_hit_flashes_alone_also_beside_twins()
    {
        using var fight = new QuietFight();
        var (hit, twin) = (fight.Foe("creaky-chair", ahead: 20), fight.Foe("creaky-chair", ahead: 24));
        fight.Play.For(2); // until they stand
        // Evasion and defence are switched off so that even a single point of damage is sure to
        // land and start the flash.
        hit.ModifyHealth(new HealthChangedSource(fight.Bruna.Stats, -1) { IgnoreEvasion = true, IgnoreDefence = true });
        fight.Play.Until(() => GlowOf(hit) != Colour.Clear, seconds: 0.2f);
        // Made while its twin still glows: if foes shared a material, or took their resting colour
        // from one that is flashing, the newcomer would show it. It is looked at two seconds
        // later, when its own colour must be clear.
        var newcomer = fight.Foe("creaky-chair", ahead: 28);
        fight.Play.For(1 / 60f);
        Assert.NotEqual(Colour.Clear, GlowOf(hit));
        Assert.Equal(Colour.Clear, GlowOf(twin));
        fight.Play.For(2);
        Assert.Equal(Colour.Clear, GlowOf(newcomer));

        static Colour GlowOf(BaseStats who) => who.Object.GetBelow<Model>()!.Material.GetColour("_EmissionColor");
    }

    [Fact]
    public void Whoever_strikes_by_hand_is_seen_to_reach_the_target_while_both_stay_where_they_are()
    {
        using var fight = new QuietFight();
        var (hero, foe) = (fight.Bruna.Stats, fight.Foe("creaky-chair"));
        // Gives the foe far more health, so that it outlives the blows while the test waits for
        // the right one.
        foe.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        fight.Play.For(2); // until they stand
        float reached = 0;
        // Measures at the very moment when the hero's basic attack changes the foe's health, as
        // the body is away from its root for a short time only. A body that had not moved would
        // leave reached at 0 and let the wait below run out.
        using var watch =
            foe.OnHealthChanged.Where(change => change.Source.Entity == hero && change.Source.AbilityType == AbilityType.BasicAttack)
            .Subscribe(_ => reached = Vector3.Distance(BodyOf(hero).Position, hero.Transform.Position));
        var stands = hero.Transform.Position;
        fight.Play.Until(() => reached > 0, seconds: 5);
        Assert.InRange(reached, 0.3f, 1);
        Assert.Equal(0, Vector3.Distance(stands, hero.Transform.Position), 0.1f);
        Assert.All(Enum.GetValues<VfxEffectPosition>(), point => // bars, ice and stars are seen there
            Assert.Equal(0, Vector3.Distance(BodyOf(hero).Position.WithY(0), hero.Object.Get<CombatVFX>()!.GetVfxPosition(point).WithY(0)), 0.2f));
        // The lunge has to end as well: the body's offset from its root goes back to almost
        // nothing before the next blow can hide a drift.
        fight.Play.Until(() => BodyOf(hero).LocalPosition.Length() < 0.01f, seconds: 1.5f);

        static Transform BodyOf(BaseStats who) => who.Object.GetBelow<BlowMotion>()!.Transform;
    }

    [Fact]
    public void Whoever_is_thrown_back_does_not_land_in_somebody_else()
    {
        using var fight = new QuietFight();
        var (hit, other) = (fight.Foe("creaky-chair", ahead: 20), fight.Foe("creaky-chair", ahead: 21.8f));
        // Both are stunned so that neither walks or strikes; changes in distance then come from
        // the throw alone. They start 1.8 apart.
        foreach (var foe in (BaseStats[])[hit, other]) foe.AddStatModifier(Stat.Stun, 1, isMultiplier: false, modifyBase: true);
        fight.Play.For(2); // until they stand
        // The spacing means something only if the throw goes towards the other foe, so the facing
        // is set by hand and not left to where the foe had turned.
        hit.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
        float thrown = 0, apart = float.MaxValue;
        BlowMotion.Of(hit)!.ThrowBack(1);
        for (int frame = 0; frame < 60; frame++)
        {
            fight.Play.For(1 / 60f);
            // The extremes over all 60 frames are kept, because the nearest moment may lie in the
            // middle of the throw. Feet are compared with the foe's own root, which shows how far
            // the body alone has moved.
            thrown = MathF.Max(thrown, Vector3.Distance(BlowMotion.FeetOf(hit), hit.Transform.Position));
            apart = MathF.Min(apart, Vector3.Distance(BlowMotion.FeetOf(hit), BlowMotion.FeetOf(other)));
        }
        Assert.InRange(thrown, 0.2f, 2);
        Assert.InRange(apart, 0.95f, 2);
    }

    [Fact]
    public void The_more_a_card_takes_the_longer_it_stops_whom_it_hits_and_the_higher_it_throws_them()
    {
        var (light, heavy) = (Hit(share: 0.02f), Hit(share: 0.4f));
        Assert.InRange(light.Stop, 0.02f, 0.06f);
        Assert.InRange(heavy.Stop, 0.1f, 0.2f);
        Assert.True(heavy.Height > 0.1f && heavy.Height > 4 * light.Height, $"{light.Height} {heavy.Height}");

        static (float Stop, float Height) Hit(float share)
        {
            using var fight = new QuietFight();
            var foe = fight.Foe("creaky-chair", ahead: 20);
            fight.Play.For(2); // until it stands
            var body = foe.Object.GetBelow<BlowMotion>()!;
            var animator = body.Object.Get<Animator>()!;
            // The damage is a share of the foe's own maximum, 2 or 40 percent, so the outcome does
            // not depend on how much health this foe has.
            var blow = new HealthChangedSource(fight.Bruna.Stats, -share * foe.GetMaxHealth())
            {
                AbilityType = AbilityType.PhysicalAbility,
                IgnoreEvasion = true,
                IgnoreDefence = true,
            };
            foe.ModifyHealth(blow);
            float stop = 0, height = 0;
            for (float time = 0; time < 0.6f; time += 1 / 60f)
            {
                // Has to be read before the frame runs. A frame in which the animation's time
                // stands still counts as 1/60 of a second of stopping, so the light blow may hold
                // for two or three frames and the heavy one for about six to twelve.
                double before = animator.States.Time;
                fight.Play.For(1 / 60f);
                if (animator.States.Time == before) stop += 1 / 60f;
                height = MathF.Max(height, body.Transform.LocalPosition.Y);
            }
            return (stop, height);
        }
    }

    /// <summary>Red is the colour of what a tank stops.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Only_what_could_have_been_answered_turns_a_hero_red(bool isUnannounced, bool turnsRed)
    {
        using var fight = new QuietFight();
        var (hero, chair) = (fight.Bruna.Stats, fight.Foe("creaky-chair", ahead: 20));
        fight.Play.For(3); // a fight's first blows are light
        // The blow is worth the hero's whole health, so it is a heavy one in both cases and the
        // announcement is the only difference between them.
        hero.ModifyHealth(new HealthChangedSource(chair, -hero.GetMaxHealth()) { IsUnannounced = isUnannounced, IgnoreEvasion = true });
        fight.Play.For(0.1f);
        var glow = hero.Object.GetBelow<EntityMaterialsComponent>()!.Object.Get<Model>()!.Material.GetColour("_EmissionColor");
        // Red must clearly outweigh green, so a white flash does not pass: with both at 1, 1 is
        // not above 3.1. Neither does a body without a glow, where 0 is not above 0.1.
        Assert.Equal(turnsRed, glow.R > 3 * glow.G + 0.1f);
    }

    [Fact]
    public void Foes_fade_after_their_fall_and_are_gone()
    {
        using var fight = new Skirmish();
        var (fighter, body) = Fighter(fight);
        Hurt(fighter, 5000);
        fight.For(0.9f);
        Assert.Equal(0, body.Material.GetFloat("_Fade"));
        fight.For(0.6f);
        // Times add up from the fall: untouched at 0.9 seconds, half faded at 1.5 and destroyed by
        // 2.1.
        Assert.Equal(0.5f, body.Material.GetFloat("_Fade"), 0.05f);
        fight.For(0.6f);
        Assert.True(fighter.IsDestroyed);
    }

    [Fact]
    public void Who_is_brought_back_while_they_fade_stays_and_looks_as_before()
    {
        using var fight = new Skirmish();
        var (fighter, body) = Fighter(fight);
        var own = body.Material;
        Hurt(fighter, 5000);
        // Stops halfway through the fade. The three seconds after the revival run well past the
        // moment when the body would have been removed, so a removal that is still pending would
        // be noticed.
        fight.For(1.5f);
        fighter.ModifyHealth(new HealthChangedSource(null, 500) { Resurrect = true });
        fight.For(3);
        Assert.False(fighter.IsDestroyed);
        Assert.Same(own, body.Material);
    }

    [Fact]
    public void Who_can_be_revived_lies_there_until_the_fight_is_over_and_is_seen_again_when_they_get_up()
    {
        using var fight = new Skirmish();
        var (fighter, body) = Fighter(fight);
        var own = body.Material;
        // Fighter adds the death effect without a config. With this one the body stays where it
        // fell, still solid after five seconds, when it would otherwise be long gone.
        fighter.Object.Get<EntityDeathEffect>()!.SetDeathConfig(EntityDeathEffectConfig.Default);
        Hurt(fighter, 5000);
        fight.For(5);
        Assert.Equal(0, body.Material.GetFloat("_Fade"));

        fight.Get<EncounterService>().SetEventCompletion(true);
        fight.For(2.5f);
        Assert.Equal(1, body.Material.GetFloat("_Fade"));
        // Taking back the completion must not make the faded body visible again; that is left to
        // the revival, which restores the material at once, without a frame in between.
        fight.Get<EncounterService>().SetEventCompletion(false); // in the next room
        fight.For(1);
        Assert.Equal(1, body.Material.GetFloat("_Fade"));

        fighter.ModifyHealth(new HealthChangedSource(null, 500) { Resurrect = true });
        Assert.Same(own, body.Material);
    }

    [Fact]
    public void A_boss_who_stands_before_a_hero_stays_solid_and_the_hero_shows_as_an_outline()
    {
        using var play = Play.Scene("tests/controls", figures: FigureProfile.Plain);
        var stats = play.Party().Members[0].Stats;
        var hero = stats.Transform;
        // The height is taken out so that the boss stands on the hero's level, one unit towards
        // the camera, and not up in the air on the way to the eye.
        var toEye = (play.Service<CameraSteps>().Main!.View.Eye - hero.Position) with { Y = 0 };
        var boss = play.Service<CombatService>().CreateEnemy(play.Asset<EnemyConfig>("foes/landlord"), powerLevel: 10,
            hero.Position + Vector3.Normalize(toEye), Quaternion.Identity, parent: null, isActive: false);
        var body = boss.Object.GetBelow<Model>()!;
        play.WaitFor(() => body.Picture != null);
        play.For(1);
        Assert.Equal(0, body.Material.GetFloat("_Fade"));
        Assert.True(stats.Object.GetBelow<Model>()!.Material.GetColour("_HiddenColor").A > 0);
    }

    [Fact]
    public void Those_who_take_part_in_a_showtime_shine()
    {
        using var fight = new Skirmish();
        var (fighter, body) = Fighter(fight);
        var own = body.Material;
        var caster = fight.Hero(new(0, 0, -2), Make.Ability());
        fight.Combat.RegisterShowTimeEvent(caster, caster.Ability());
        // Registering the showtime changes nothing yet. The look changes with the cast, for its
        // target too, and ClearShowTime gives back the very same material at once.
        Assert.Same(own, body.Material);
        caster.Casts(fighter);
        fight.For(0.1f);
        Assert.NotSame(own, body.Material);
        fight.Combat.ClearShowTime();
        Assert.Same(own, body.Material);
    }

    [Fact]
    public void A_status_effect_is_seen_once_until_its_last_instance_ends_and_again_after_a_revival()
    {
        using var fight = new Skirmish();
        var (fighter, _) = Fighter(fight);
        var look = new SceneObject("look");
        look.Add<Flashy>();
        var template = new Template();
        // Root is set through reflection, so that a hand-made object can serve as the effect's
        // template without loading content.
        typeof(Template).GetProperty(nameof(Template.Root))!.SetValue(template, look);
        var soaked = new StatusEffect().With("vfxPrefab", template).With("statusEffectGroup", StatusEffectGroup.StatAlteration);
        int Seen() => fighter.Object.GetAllBelow<Flashy>().Count;

        Soak(seconds: 1);
        Soak(seconds: 2);
        Assert.Equal(1, Seen());
        // The first instance has ended after 1.5 seconds and the second runs until 2, so the
        // effect must stay; at 2.5 seconds nothing holds it any more.
        fight.For(1.5f);
        Assert.Equal(1, Seen());
        fight.For(1);
        Assert.Equal(0, Seen());

        // Death and revival follow each other without a frame between them. An effect still
        // remembered as shown from before would keep the next one from appearing.
        Hurt(fighter, 5000);
        fighter.ModifyHealth(new HealthChangedSource(null, 500) { Resurrect = true });
        Soak(seconds: 1);
        Assert.Equal(1, Seen());

        void Soak(float seconds) =>
            fighter.StatusEffects!.AddStatusEffect(new StatusEffectConfig(soaked, modifier: 1, isMultiplier: false, seconds), null);
    }

    [Fact]
    public void A_shield_flashes_each_time_that_it_comes()
    {
        using var fight = new Skirmish();
        var shield = fight.Add<Flash>();
        shield.Seconds = 0.5f;
        Assert.True(IsSeen());
        fight.For(1);
        Assert.False(IsSeen());
        // The flash ran out after half a second. Switching the object off and on has to start its
        // time again, or nothing would be seen after the next frame.
        shield.Object.Active = false;
        fight.For(1);
        shield.Object.Active = true;
        fight.Frame();
        Assert.True(IsSeen());

        bool IsSeen()
        {
            // Prepare comes first so that the stage holds the sprites of this moment. The count
            // speaks for the shield because nothing else in this fight draws a sprite.
            fight.Get<StageHand>().Prepare();
            return fight.Get<Stage>().Sprites.Count > 0;
        }
    }

    /// <summary>Somebody on the foes' side with a body that can be seen.</summary>
    private static (BaseStats Fighter, Model Body) Fighter(Skirmish fight)
    {
        var fighter = fight.Foe();
        var body = fighter.Object.Add<Model>();
        fighter.Object.Add<EntityMaterialsComponent>();
        fighter.Object.Add<EntityMaterialsController>();
        fighter.Object.Add<EntityHitEffect>().SetHitConfig(EntityHitEffectConfig.Default);
        fighter.Object.Add<EntityDeathEffect>();
        fighter.Object.Add<CombatVFX>();
        // One frame lets the new components start before a test hurts the fighter or remembers its
        // material.
        fight.Frame();
        return (fighter, body);
    }

    /// <summary>
    /// Takes damage as a positive number and negates it, since a health change below zero is a
    /// loss. There is no attacker.
    /// </summary>
    private static void Hurt(BaseStats fighter, float damage) => fighter.ModifyHealth(new HealthChangedSource(null, -damage));

    /// <summary>
    /// An empty marker, by which the copies of the template below a fighter can be counted.
    /// </summary>
    private sealed class Flashy : Behaviour;
}
