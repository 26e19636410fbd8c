using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Physics;
using R3;
using Talvik.Allegiance;
using Talvik.Common.Objects;
using Talvik.Common.Streams;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Brings an entity into the fight for a while, on its caster's side. A new cast ends the entity of the cast before.</summary>
public abstract class AbilityBaseSpawnEntityModule<T> : AbilityModule where T : Behaviour, IEntity
{
    [Authored(Required = true)] private T _entityToSpawn = null!;

    /// <summary>Seconds that the entity stays. They pass only during a fight and outside showtimes.</summary>
    [Authored] private float _despawnTimer = 5;

    /// <summary>Where it appears. Auto follows the ability's cast type.</summary>
    [Authored] private ObjectPositionOverrides _overridePosition;

    /// <summary>The spawn point in the caster's space.</summary>
    [Authored] private Vector3 _offsetFromSelf = -Vector3.UnitZ;

    /// <summary>The spawn point in the target's space. The offset counts twice.</summary>
    [Authored] private Vector3 _offsetFromTarget = -Vector3.UnitZ;

    /// <summary>Seconds before the entity appears.</summary>
    [Authored] private float _spawnDelay;

    /// <summary>Seconds before its end at which the warning is shown.</summary>
    [Authored] private float _littleTimeRemainingValue = 5;

    /// <summary>The warning, attached to the entity.</summary>
    [Authored] private Template? _littleTimeRemainingVFX;

    /// <summary>Attached to the entity when it leaves.</summary>
    [Authored] private Template? _exitVFX;

    /// <summary>The entity is neither hurt nor healed, and nothing collides with it.</summary>
    [Authored] private bool _untargetable;

    /// <summary>The animation state in which it leaves. Without one it dies instead.</summary>
    [Authored(Names = NameKind.Animation)] private string _exitAnimation = "";

    /// <summary>Seconds from its leaving until it is removed.</summary>
    [Authored] private float _destroyDelay = 1;

    /// <summary>It leaves when the room's fight is over.</summary>
    [Authored] private bool _unsummonOnEventEnd = true;

    [Inject] private readonly NavMeshService _navMeshService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private readonly List<T> _objects = [];
    private readonly CompositeDisposable _disposables = [], _entityDisposables = [];
    private float _timeRemaining;

    public enum ObjectPositionOverrides
    {
        Auto = 0,
        AbilityPosition = 1,
        Target = 2,
        Self = 3,
    }

    private ObjectPositionOverrides Mode => (_overridePosition, BaseAbility.CastType) switch
    {
        (not ObjectPositionOverrides.Auto, _) => _overridePosition,
        (_, AbilityCastType.Target) => ObjectPositionOverrides.Target,
        (_, AbilityCastType.AbilityPosition) => ObjectPositionOverrides.AbilityPosition,
        _ => ObjectPositionOverrides.Self,
    };

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        ability.Duration = _despawnTimer;
        ability.LittleTimeRemainingValue = _littleTimeRemainingValue;
        Keep(_disposables);
        Keep(_entityDisposables);
        Keep(Disposable.Create(RemoveEntities));
    }

    public override void Activate(BaseStats[] targets)
    {
        SetActive(true);
        _timeRemaining = _despawnTimer;
        _disposables.Add(Observable.Timer(Ability.AbilityDelay(_spawnDelay))
            .CombineLatest(_navMeshService.ObserveNavMeshSurfaceActive, static (_, hasFloor) => hasFloor)
            .Where(static hasFloor => hasFloor).Take(1).Subscribe(_ => Spawn(targets)));
    }

    public override void Cancel()
    {
        base.Cancel();
        _disposables.Clear();
        ClearSpawnedEntities();
    }

    protected virtual void SetupEntity(T entity, AllegianceGroup? ownerAllegiance)
    {
        entity.Stats.GetAllegiance()?.AllegianceGroup = ownerAllegiance;
        entity.Stats.IgnoreDamage = entity.Stats.IgnoreHeal = _untargetable;
        if (_untargetable) entity.Object.Get<Collider>()?.Enabled = false;
        _objects.Add(entity);
        if (_littleTimeRemainingVFX is { } warning) WhileThere(_despawnTimer - _littleTimeRemainingValue, () => Attach(warning, entity));
    }

    protected virtual void SetupEntityDisposables()
    {
        _entityDisposables.Add(Observable.EveryUpdate().Subscribe(_ => CountDown()));
        if (_objects.Count > 0)
            _entityDisposables.Add(_objects.Select(static entity => entity.Stats.ObserveIsDead()).CombineLatestList()
                .Where(static dead => !dead.Contains(false)).Subscribe(_ => ClearSpawnedEntities()));
        if (_unsummonOnEventEnd)
            _entityDisposables.Add(_encounterService.ObserveEventComplete.Where(static over => over)
                .Subscribe(_ => ClearSpawnedEntities()));
    }

    protected virtual void ClearEntity(T entity)
    {
        var stats = entity.Stats;
        if (_exitAnimation.Length > 0) entity.ComponentCache.GetCachedComponent<EntityAnimationsHandler>()?.Play(_exitAnimation);
        else
        {
            stats.IgnoreDamage = false;
            var end = new HealthChangedSource(stats, -stats.Health) { DrawText = false, IgnoreEvasion = true, IgnoreDefence = true };
            stats.ModifyHealth(end);
        }
        if (_exitVFX != null) Attach(_exitVFX, entity);
        entity.Object.Destroy(_destroyDelay);
    }

    /// <summary>Takes a step after so many seconds, unless the entities have been cleared before.</summary>
    protected void WhileThere(float seconds, Action step) =>
        _entityDisposables.Add(Observable.Timer(Ability.AbilityDelay(seconds)).Subscribe(_ => step()));

    protected void ClearSpawnedEntities()
    {
        _entityDisposables.Clear();
        foreach (var entity in _objects)
            if (!entity.IsDestroyed) ClearEntity(entity);
        BaseAbility.TimeRemaining = 0;
        _objects.Clear();
    }

    private static void Attach(Template effect, T entity)
    {
        if (!entity.IsDestroyed) effect.Root.Copy(entity.Object);
    }

    private void Spawn(BaseStats[] targets)
    {
        try
        {
            ClearSpawnedEntities();
            if (_unsummonOnEventEnd && _encounterService.IsEventComplete) return; // won while it was called: it would only leave again
            var allegiance = AbilitySource.ComponentCache.GetCachedComponent<AssignedAllegiance>()?.AllegianceGroup;
            if (FindPose(targets) is var (position, rotation)) SetupEntity(_entityToSpawn.Copy(position, rotation), allegiance);
            SetupEntityDisposables();
        }
        finally
        {
            SetActive(false);
            _disposables.Clear();
        }
    }

    /// <returns>None where there is no floor.</returns>
    private (Vector3 Position, Quaternion Rotation)? FindPose(BaseStats[] targets)
    {
        var aim = BaseAbility.TargetModule;
        if (Mode == ObjectPositionOverrides.AbilityPosition)
            return Slide.FindFloor(aim.TargetPosition) is { } floor ? (floor, aim.TargetRotation) : null;
        var point = Mode == ObjectPositionOverrides.Self
            ? AbilitySource.AbilitySetTransform.ToWorld(_offsetFromSelf)
            : Array.Find(targets, static target => target.Exists())?.Transform.ToWorld(_offsetFromTarget * 2);
        return point != null && Slide.FindFloor(point.Value) != null ? (point.Value, Quaternion.Identity) : null;
    }

    private void CountDown()
    {
        if (!_encounterService.InEvent || _combatService.ShowTimeInstance.Ability != null) return;
        BaseAbility.TimeRemaining = _timeRemaining -= GameTime.Delta;
        if (_timeRemaining <= 0) ClearSpawnedEntities();
    }

    /// <summary>Once the ability has left its owner, nobody would ever send its entities away.</summary>
    private void RemoveEntities()
    {
        foreach (var entity in _objects)
            if (!entity.IsDestroyed) entity.Object.Destroy();
    }
}
