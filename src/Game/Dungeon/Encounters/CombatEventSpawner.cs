using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Streams;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Encounters;

/// <summary>Puts the foes of a room in two rows around itself, and tells when the last of them has fallen.</summary>
public sealed class CombatEventSpawner : Behaviour
{
    private const float BesideTwo = 0.75f;

    [Authored] private float _enemySpacing = 2;

    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject("boss")] private readonly EntityTag _bossEntityTag = null!;

    private readonly CurrentValue<List<BaseStats>> _enemiesInInstance = new([]);
    private readonly HashSet<BaseStats> _restingBosses = [];

    /// <summary>All foes of the fight are dead. A boss counts only once its death animation has ended.</summary>
    public Observable<bool> AllDead => _enemiesInInstance
        .CombineLatest(_combatService.ObserveAllEnemies, static (enemies, _) => enemies) // also when somebody has left the scene
        .Select(enemies => enemies.Select(IsGone).CombineLatestList())
        .Switch().Select(static gone => Array.TrueForAll(gone, static isGone => isGone)).DistinctUntilChanged();

    public Observable<bool> CombatEnded =>
        AllDead.CombineLatest(_combatService.InCombat, static (allDead, inCombat) => allDead && !inCombat);

    /// <param name="wildcard">Stands in the middle of them, or beside two who would hide it from the player.</param>
    public void SetupEvent(EncounterEvent fight, EnemyConfig? wildcard = null)
    {
        var enemies = new List<BaseStats>();
        Spawn(fight.FrontRowObjects, 0.5f, enemies);
        Spawn(fight.BackRowObjects, -0.5f, enemies);
        Spawn([wildcard], 0, enemies, aside: fight.FrontRowObjects.Length == 2 ? BesideTwo : 0);
        _enemiesInInstance.Value = enemies;
        Keep(CombatEnded.Subscribe(_encounterService.SetEventCompletion));
    }

    protected override void OnStarted() => Keep(_combatService.ObserveAddedEnemy.Subscribe(enemy =>
    {
        var enemies = _enemiesInInstance.Value;
        if (enemies.Contains(enemy)) return;
        enemies.Add(enemy);
        _enemiesInInstance.Value = enemies;
    }));

    /// <param name="ahead">The row's distance ahead of the spawner, in units of the foe spacing.</param>
    /// <param name="aside">The same to its right, which is further from the player.</param>
    private void Spawn(EnemyConfig?[] row, float ahead, List<BaseStats> enemies, float aside = 0)
    {
        int power = _encounterService.GetEnemyPowerLevel();
        for (int i = 0; i < row.Length; i++)
        {
            if (row[i] is not { } enemy) continue;
            var offset = new Vector3((i - 1) * (row.Length - 1) * 0.5f + aside, 0, ahead) * _enemySpacing;
            enemies.Add(_combatService.CreateEnemy(enemy, power, Transform.ToWorld(offset), Transform.Rotation, Object, isActive: false));
        }
    }

    /// <summary>A boss's finished death animation is remembered, for it is not signalled again when a foe joins later.</summary>
    private Observable<bool> IsGone(BaseStats enemy)
    {
        if (enemy.Object.IsDestroyed) return Observable.Return(true);
        if (!enemy.HasEntityTag(_bossEntityTag) || enemy.ComponentCache.GetCachedComponent<EntityAnimationsHandler>() is not { } body)
            return enemy.ObserveIsDead();
        var rests = body.OnDeathAnimFinished.Select(_ => _restingBosses.Add(enemy)).AsUnitObservable().Prepend(Unit.Default);
        return enemy.ObserveIsDead().CombineLatest(rests, (isDead, _) => isDead && _restingBosses.Contains(enemy));
    }
}
