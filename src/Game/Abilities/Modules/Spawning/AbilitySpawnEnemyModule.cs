using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A foe calls reinforcements. The fight goes on while they are on their way.</summary>
public sealed class AbilitySpawnEnemyModule : AbilityModule
{
    [Authored] private List<EnemySpawnConfig> _enemySpawns = [];

    /// <summary>The power level is shared among the entries.</summary>
    [Authored] private bool _splitPowerLevel;

    /// <summary>The reinforcements get the power level below instead of the caster's.</summary>
    [Authored] private bool _overridePowerLevel;

    [Authored] private int _powerLevel;

    [Inject] private readonly CombatService _combatService = null!;

    public IReadOnlyList<EnemySpawnConfig> Spawns => _enemySpawns;

    /// <summary>Where somebody appears who is called now: not inside a wall.</summary>
    internal Vector3 FindPlace(EnemySpawnConfig spawn)
    {
        var place = AbilitySource.Transform.ToWorld(spawn.SpawnOffset);
        return GameLoop.Current.Crowd.Floor.TryNearest(place, spawn.SpawnOffset.Length() + 1, out var onFloor) ? onFloor : place;
    }

    public override void Activate(BaseStats[] targets)
    {
        if (_combatService.IsBossBeaten) return; // whoever hides in a helper stays there
        int powerLevel = _overridePowerLevel ? _powerLevel : Caster.GetPowerLevel();
        if (_splitPowerLevel && _enemySpawns.Count > 0) powerLevel /= _enemySpawns.Count;
        foreach (var spawn in _enemySpawns)
            if (spawn.Enemy != null) SpawnEnemy(spawn, powerLevel).Detach();
    }

    /// <summary>A cancelled cast does not stop reinforcements that are on their way.</summary>
    public override void Cancel()
    {
    }

    private async Task SpawnEnemy(EnemySpawnConfig enemySpawn, int powerLevel)
    {
        var caster = AbilitySource;
        var (position, rotation, parent) = (FindPlace(enemySpawn), caster.Transform.Rotation, caster.Object.Parent);
        var (scene, target) = (caster.Object.Scene, caster.Object.Get<TargetTracker>()?.Target);
        SetActive(true);
        _combatService.RegisterPendingEnemy();
        try
        {
            await Wait.Seconds(enemySpawn.SpawnDelay);

            // A defeat hides the room until the party is revived, and nobody can be made in a hidden room.
            while (parent is { IsDestroyed: false, ActiveInScene: false }) await Wait.NextFrame();
            bool roomIsGone = parent is { IsDestroyed: true } || !GameLoop.Current.Scenes.All.Contains(scene);
            bool casterIsGone = caster.IsDestroyed || caster.Stats is { IsDead: true };
            if (roomIsGone || (casterIsGone && !BaseAbility.CanCastOnDeath)) return;
            var helper = _combatService.CreateEnemy(enemySpawn.Enemy!, powerLevel, position, rotation, parent, isActive: true);
            if (target is { IsDestroyed: false }) helper.Object.Get<Footwork>()?.Join(target);
        }
        finally
        {
            SetActive(false);
            _combatService.UnregisterPendingEnemy();
        }
    }
}

public sealed class EnemySpawnConfig
{
    public EnemyConfig? Enemy;

    /// <summary>The spawn point in the caster's space.</summary>
    public Vector3 SpawnOffset;

    /// <summary>Seconds before the foe appears.</summary>
    [Authored(Min = 0)] public float SpawnDelay;
}
