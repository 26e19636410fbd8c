/*
 * Builds a small scene with the combat, party and allegiance services and a fixed config. The
 * constructor makes the bindings, Fighter assembles somebody and moves them into that scene, and
 * Let and Frame move time on. Tests reach the services through Get and GetAll, and Dispose ends
 * the fixture beneath it all.
 */
using Engine.Figures;
using Engine.Objects;
using Engine.Rendering;
using Engine.Tests;
using Game.Tests.Common;
using Talvik.Allegiance;
using Talvik.Characters;
using Talvik.Characters.Stats;
using Talvik.Combat;
using Talvik.Config;
using Talvik.Databases;
using Talvik.Installers;
using Talvik.Parties;
using Talvik.StatusEffects;

namespace Game.Tests.Combat;

/// <summary>A place in memory where fighters stand about and take what a test gives them.</summary>
internal sealed class Arena : IDisposable
{
    private readonly GameFixture _game;

    public Arena()
    {
        var config = new DefaultConfig { CombatConfig = new CombatConfig { GlobalHealthTickRate = 1, MaxStatAdjustmentEffects = 3 } };
        _game = new GameFixture(bind =>
        {
            bind.Single<ConfigService>().Only<IConfigService>().With(config);
            bind.Single<CombatService>().And<IInitializable>();
            bind.Single<PartyService>().Only<IPartyService>();
            // Never moved into the scene, unlike what Fighter returns: it is bound as a template
            // under this key.
            bind.Value(Assemble("foe"), "enemyTemplate");
            bind.Value(BossTag, "boss");
            bind.Value(new Stage(Light));
            bind.Value(new AbilityVFXService([new AbilityVFXSettings { UseFog = true, FogSettings = new() { Enabled = true, Start = 1, End = 2 } }]));
            bind.AddFigures("../../../../content/figures", profile: null);
            bind.Single<AllegianceService>().Only<IAllegianceService>().With(new AllegianceGroupDatabase());
        });
    }

    /// <summary>
    /// Light and BossTag get their values before the constructor body runs, so the bindings there
    /// can use them, and tests hold the same objects as the services.
    /// </summary>
    public Lighting Light { get; } = new();
    public EntityTag BossTag { get; } = new();

    public CombatService Combat => Get<CombatService>();

    public T Get<T>() where T : notnull => _game.Scene.Container.Resolve<T>();

    public IReadOnlyList<T> GetAll<T>() => _game.Scene.Container.ResolveAll<T>();

    /// <summary>Somebody with 1000 health, no defence and no luck.</summary>
    public BaseStats Fighter(StatsConfig? sheet = null, params Behaviour[] more)
    {
        var fighter = Assemble("fighter", sheet, more);
        // Moved last, so the scene receives an object that already has its parts.
        fighter.Object.MoveToScene(_game.Scene);
        return fighter;
    }

    /// <summary>
    /// A new sheet for each call, so a test can change its own without touching another fighter.
    /// The zeros take chance out of the damage.
    /// </summary>
    public static StatsConfig Sheet() => new() { BaseDefense = 0, BaseEvasion = 0, AttackVariance = 0, BaseCritChance = 0 };

    /// <summary>
    /// Counts 60 frames to the second and rounds: 0.5 gives 30 frames, 0.01 gives one, and 0.005
    /// gives none.
    /// </summary>
    public void Let(float seconds) => _game.Frames((int)MathF.Round(seconds * 60));

    public void Frame() => _game.Frames(1);

    public void Dispose() => _game.Dispose();

    private static BaseStats Assemble(string name, StatsConfig? sheet = null, params Behaviour[] more)
    {
        // The sheet is set before the stats join an object. Extra parts are added after the four
        // standard ones.
        var stats = new BaseStats().With("config", sheet ?? Sheet());
        var fighter = new SceneObject(name);
        foreach (var part in (Behaviour[])[stats, new EntityStatusEffects(), new AssignedAllegiance(), new EntityTags(), .. more]) fighter.Add(part);
        return stats;
    }
}
