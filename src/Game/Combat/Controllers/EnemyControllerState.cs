/*
 * Drives a foe from idle to fighting and back, and keeps its entries in CombatService in step. The
 * start of an encounter event or an existing place among the active enemies moves it to Encounter,
 * and death moves it to Idle. The state and the combat type together decide which EnemyController
 * is enabled, so each change of either ends in ApplyControllers. Apart from that, showtimes and
 * cutscenes set the foe's pace.
 */
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Config;
using Talvik.Cutscenes;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>Wakes a foe when the fight begins, and lets the controller of its kind lead it until it falls.</summary>
public sealed class EnemyControllerState : Behaviour
{
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly CutsceneService _cutsceneService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private BaseStats _stats = null!;
    private EnemyState _enemyState = EnemyState.Idle;
    private CombatBehaviourType _combatType = CombatBehaviourType.Pursue;

    public void SetCombatType(CombatBehaviourType combatType)
    {
        _combatType = combatType;
        ApplyControllers();
    }

    protected override void OnCreated()
    {
        _stats = Object.Get<BaseStats>()!;
        ApplyControllers();
    }

    protected override void OnStarted()
    {
        // A foe already listed as active, as one added in the middle of a fight can be, enters at
        // once; otherwise it would wait for the next event start.
        if (Array.IndexOf(_combatService.ActiveEnemies, _stats) >= 0) Enter(EnemyState.Encounter);
        _combatService.RegisterEncounter(_stats);
        // IsDead is read as each event arrives, so a foe that has fallen by then stays idle and is
        // not listed as active again.
        Keep(_encounterService.ObserveEventStart.Where(_ => !_stats.IsDead).Subscribe(_ =>
        {
            Enter(EnemyState.Encounter);
            _combatService.AddActiveEnemy(_stats);
        }));
        Keep(_stats.ObserveIsDead().Where(static isDead => isDead).Subscribe(_ =>
        {
            Enter(EnemyState.Idle);
            _combatService.RemoveActiveEnemy(_stats);
        }));
        // The first value received is dropped, so a loss reported there brings no cheer; a later
        // one does, if the foe has a CharacterMovement.
        Keep(_partyService.ObservePlayerCharactersDead.Skip(1).Where(static lost => lost)
            .Subscribe(_ => _stats.ComponentCache.GetCachedComponent<CharacterMovement>()?.Cheer(atLength: true)));
        FollowPace();
    }

    protected override void OnDestroyed()
    {
        _combatService.UnregisterEncounter(_stats);
        // Needed for a foe that is destroyed without dying, which would otherwise stay among the
        // active enemies. After a death this is a repeated removal.
        _combatService.RemoveActiveEnemy(_stats);
    }

    /// <summary>Showtimes belong to heroes: each of them slows every foe.</summary>
    private void FollowPace()
    {
        // Two separate holds, so that a cutscene ending during a showtime lifts only its own and
        // the slowdown remains.
        var showTimeHold = new PaceHold(_stats);
        var cutsceneHold = new PaceHold(_stats);
        // Combined with the config, so a changed slowdown value also takes effect during a running
        // showtime; repeats of the same ability and pace are dropped.
        Keep(_combatService.ObserveShowTimeInstance
            .CombineLatest(_configService.ObserveConfig<CombatConfig>(),
                static (showTime, config) => (showTime.Ability, Pace: config.ShowtimeSlowDownValue))
            .DistinctUntilChanged().Subscribe(now => showTimeHold.Set(now.Ability == null ? null : now.Pace)));
        Keep(_cutsceneService.ObserveCutsceneActive.DistinctUntilChanged().Subscribe(active => cutsceneHold.Set(active ? 0 : null)));
    }

    private void Enter(EnemyState state)
    {
        _enemyState = state;
        ApplyControllers();
    }

    /// <summary>
    /// In Idle every EnemyController goes off whatever its type; in Encounter those whose
    /// CombatType matches go on. If none matches, the foe is active but nothing leads it.
    /// </summary>
    private void ApplyControllers()
    {
        foreach (var behaviour in Object.Behaviours)
            if (behaviour is EnemyController controller)
                controller.Enabled = _enemyState == EnemyState.Encounter && controller.CombatType == _combatType;
    }
}

public enum EnemyState
{
    Idle = 0,
    Encounter = 1,
}
