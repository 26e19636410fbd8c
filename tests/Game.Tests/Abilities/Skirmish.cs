/*
 * Sets up a small game in memory for the ability tests: services, combat numbers and two sides
 * that are hostile to each other. A test asks for heroes and foes, starts casts through the
 * extension methods at the end and moves time on by frames. Nothing happens between those calls,
 * so results can be read at exact moments. The test disposes the fight, which disposes the game
 * below it.
 */
using Engine.Figures;
using Engine.Injection;
using Engine.Objects;
using Engine.Physics;
using Engine.Rendering;
using Engine.Tests;
using Game.Tests.Core;
using Talvik.Abilities;
using Talvik.Allegiance;
using Talvik.Characters;
using Talvik.Characters.Animations;
using Talvik.Characters.Stats;
using Talvik.Combat;
using Talvik.Config;
using Talvik.Databases;
using Talvik.Installers;
using Talvik.Parties;
using Talvik.Presentation;
using Talvik.Presentation.Cutscenes;
using Talvik.StatusEffects;

namespace Game.Tests.Abilities;

/// <summary>A fight in memory. Its fighters have 1000 health, hit for 100, never miss and never dodge.</summary>
internal sealed class Skirmish : IDisposable
{
    private readonly AllegianceGroup _heroes = new(), _foes = new();
    private readonly GameFixture _game;

    public Skirmish(Action<Bindings>? bind = null)
    {
        // Both groups must exist before either list is filled, because each names the other. Every
        // group is also its own friend, which makes allies valid targets for healing.
        _heroes.Relationships = [new Relationship { Other = _heroes, Attitude = Attitudes.Friendly }, new Relationship { Other = _foes, Attitude = Attitudes.Aggressive }];
        _foes.Relationships = [new Relationship { Other = _foes, Attitude = Attitudes.Friendly }, new Relationship { Other = _heroes, Attitude = Attitudes.Aggressive }];
        var config = new DefaultConfig { CombatConfig = new CombatConfig { GlobalHealthTickRate = 1, MaxStatAdjustmentEffects = 3, SpeedConstant = 40, ShowtimeSlowDownValue = 0.1f } };
        _game = new GameFixture(all =>
        {
            all.Single<ConfigService>().Only<IConfigService>().With(config);
            all.Single<CombatService>().And<IInitializable>();
            all.Single<PartyService>().Only<IPartyService>();
            all.Single<CutsceneService>();
            all.Single<AllegianceService>().Only<IAllegianceService>().With(new AllegianceGroupDatabase());
            all.Value(new AbilityVFXService([]));
            all.Value(new DamageDisplayConfig());
            all.Value(new SceneObject("foe").Add<BaseStats>(), "enemyTemplate");
            all.Value(new EntityTag(), "boss");
            all.Value(new Stage(new Lighting()));
            all.Single<StageSteps>();
            all.AddFigures("../../../../content/figures", profile: null);
            // Runs after the standard bindings, so a test can build on them.
            bind?.Invoke(all);
        });
    }

    public CombatService Combat => Get<CombatService>();

    public T Get<T>() where T : notnull => _game.Scene.Container.Resolve<T>();

    /// <summary>Fights on the player's side.</summary>
    public BaseStats Hero(Vector3 at = default, params Ability[] abilities) => Fighter(_heroes, at, abilities);

    /// <summary>Fights against it, from the start.</summary>
    public BaseStats Foe(Vector3 at = default, params Ability[] abilities)
    {
        var foe = Fighter(_foes, at, abilities);
        // A foe is announced to the combat service as soon as it stands in the scene. Heroes are
        // not.
        Combat.AddActiveEnemy(foe);
        return foe;
    }

    /// <summary>
    /// Turns seconds into whole frames at 60 a second: 0.7 becomes 42 and 0.1 becomes 6. Rounding
    /// keeps a product that falls just short of a whole number from losing a frame, but a span
    /// below half a frame passes no time at all.
    /// </summary>
    public void Let(float seconds) => _game.Frames((int)MathF.Round(seconds * 60));

    public void Frame() => _game.Frames(1);

    public void Dispose() => _game.Dispose();

    private BaseStats Fighter(AllegianceGroup side, Vector3 at, Ability[] abilities)
    {
        // The fighter stays inactive until it has its components and its scene, so that none of
        // them starts work on a half-built body. Abilities are handed over last, once the fighter
        // is active.
        var fighter = new SceneObject("fighter") { Active = false };
        fighter.Transform.Position = at;
        fighter.Add<EntityStatusEffects>();
        fighter.Add(new AssignedAllegiance().With("group", side));
        fighter.Add<CapsuleCollider>();
        fighter.Add<TargetTracker>();
        fighter.Add<EntityTags>();
        fighter.Add<Animator>();
        fighter.Add<EntityAnimationsHandler>();
        fighter.Add<AbilitySet>();
        // No defence, evasion, variance or critical hits: damage is then exactly 100, and tests
        // can compare health without tolerance.
        var stats = (BaseStats)fighter.Add(new BaseStats().With("config", new StatsConfig { BaseAttack = 100, BaseDefense = 0, BaseEvasion = 0, AttackVariance = 0, BaseCritChance = 0 }));
        fighter.MoveToScene(_game.Scene);
        fighter.Active = true;
        fighter.Get<AbilitySet>()!.SetActionList(abilities);
        return stats;
    }
}

internal static class SkirmishMoves
{
    public static AbilitySet Set(this BaseStats fighter) => fighter.Object.Get<AbilitySet>()!;

    public static Ability Ability(this BaseStats fighter, int index = 0) => fighter.Set().ActionList[index];

    /// <summary>
    /// Returns whether the cast was accepted, not whether it hit; the effect needs frames to pass.
    /// Without a target the choice is left to the ability. The index must lie within the action
    /// list.
    /// </summary>
    public static bool Casts(this BaseStats fighter, BaseStats? target = null, int index = 0) => fighter.Set().TryAbility(fighter.Ability(index), target);
}
