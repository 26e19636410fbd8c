using Engine.Objects;
using Engine.Tests;
using Game.Tests.Core;
using Talvik.Allegiance;
using Talvik.Characters.Stats;
using Talvik.Combat;
using Talvik.Config;
using Talvik.Databases;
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
            bind.Single<CombatService>();
            bind.Single<AllegianceService>().Only<IAllegianceService>().With(new AllegianceGroupDatabase());
        });
    }

    public CombatService Combat => Get<CombatService>();

    public T Get<T>() where T : notnull => _game.Scene.Container.Resolve<T>();

    /// <summary>Somebody with 1000 health, no defence and no luck.</summary>
    public BaseStats Fighter(StatsConfig? sheet = null)
    {
        var fighter = new SceneObject("fighter") { Active = false };
        fighter.Add<EntityStatusEffects>();
        fighter.Add<AssignedAllegiance>();
        var stats = (BaseStats)fighter.Add(new BaseStats().With("config", sheet ?? Sheet()));
        fighter.MoveToScene(_game.Scene);
        fighter.Active = true;
        return stats;
    }

    public static StatsConfig Sheet() => new() { BaseDefense = 0, BaseEvasion = 0, AttackVariance = 0, BaseCritChance = 0 };

    public void Let(float seconds) => _game.Frames((int)MathF.Round(seconds * 60));

    public void Frame() => _game.Frames(1);

    public void Dispose() => _game.Dispose();
}
