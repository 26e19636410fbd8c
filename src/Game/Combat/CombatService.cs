/*
 * Holds the shared state of a fight in observable sets and values that other behaviours fill and
 * watch. Foes enter AllEnemies when they start, and separately enter ActiveEnemies when they begin
 * to fight, so neither set follows from the other. Health changes only pass through as events,
 * while the current showtime is kept as a value until it is replaced or cleared.
 */
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Characters.Stats;
using Talvik.Common.Collections;

namespace Talvik.Combat;

/// <summary>Knows everybody who takes part in the fight, and tells what happens in it.</summary>
public sealed class CombatService : IDisposable
{
    private readonly WatchedSet<BaseStats> _allEnemies = new(), _activeEnemies = new();
    private readonly WatchedSet<TargetTracker> _targetTrackers = new();
    /// <summary>
    /// The default value, with a null Ability, stands for no showtime, so observers test Ability to
    /// learn whether one runs.
    /// </summary>
    private readonly CurrentValue<ShowTimeInstance> _showTimeInstance = new(default);
    private readonly CurrentValue<int> _numPendingEnemies = new(0);
    private readonly Event<HealthChangedEvent> _onHealthChanged = new();

    /// <summary>Everybody on the foes' side, asleep or dead too.</summary>
    public BaseStats[] AllEnemies => _allEnemies.Values;
    public Observable<BaseStats[]> ObserveAllEnemies => _allEnemies.ObserveValues;
    public Observable<BaseStats> ObserveAddedEnemy => _allEnemies.ObserveAdded;

    /// <summary>Those who fight now.</summary>
    public BaseStats[] ActiveEnemies => _activeEnemies.Values;
    public Observable<BaseStats[]> ObserveActiveEnemies => _activeEnemies.ObserveValues;
    public Observable<BaseStats> ObserveAddedActiveEnemy => _activeEnemies.ObserveAdded;

    /// <summary>
    /// IsDead is tested while the sequence is enumerated, so a kept result can yield fewer foes
    /// when it is read again.
    /// </summary>
    public IEnumerable<BaseStats> AliveEnemies => AllEnemies.Where(static enemy => !enemy.IsDead);

    public TargetTracker[] TargetTrackers => _targetTrackers.Values;
    public Observable<TargetTracker[]> ObserveTargetTrackers => _targetTrackers.ObserveValues;

    public ShowTimeInstance ShowTimeInstance => _showTimeInstance.Value;
    public Observable<ShowTimeInstance> ObserveShowTimeInstance => _showTimeInstance;

    /// <summary>All that became of blows and heals, whoever they reached.</summary>
    public Observable<HealthChangedEvent> OnHealthChanged => _onHealthChanged;

    public void RegisterEncounter(BaseStats enemy) => _allEnemies.Add(enemy);
    public void UnregisterEncounter(BaseStats enemy) => _allEnemies.Remove(enemy);
    public void AddActiveEnemy(BaseStats enemy) => _activeEnemies.Add(enemy);
    public void RemoveActiveEnemy(BaseStats enemy) => _activeEnemies.Remove(enemy);

    /// <summary>Somebody is on the way: the fight goes on, even if nobody else is left.</summary>
    public void RegisterPendingEnemy() => _numPendingEnemies.Value++;
    /// <summary>
    /// Pair each call with one RegisterPendingEnemy: the count has no lower limit, so an extra call
    /// at 0 leaves it at -1.
    /// </summary>
    public void UnregisterPendingEnemy() => _numPendingEnemies.Value--;

    public void RegisterTargetTracker(TargetTracker tracker) => _targetTrackers.Add(tracker);
    public void UnregisterTargetTracker(TargetTracker tracker) => _targetTrackers.Remove(tracker);

    public void HealthChanged(HealthChangedEvent change) => _onHealthChanged.Publish(change);

    /// <summary>Lets every foe who fights know who heals.</summary>
    public void ApplyHealThreat(HealthChangedSource change)
    {
        // Built anew instead of passing the heal on: the healer, threat, crit and resurrect values
        // are kept, but text and hit effects are off, so one heal does not show them on every foe.
        var threat = new HealthChangedSource(change.Entity, 0)
        {
            ThreatValue = change.ThreatValue,
            Crit = change.Crit,
            Resurrect = change.Resurrect,
            DrawText = false,
            PlayHitVFX = false,
        };
        // Each foe gets the whole ThreatValue, not a share: with three active foes, a threat of 30
        // reaches each of them as 30.
        foreach (var enemy in ActiveEnemies) enemy.ModifyHealth(threat);
    }

    /// <summary>
    /// A new showtime replaces the current one; there is no queue.
    /// </summary>
    public void RegisterShowTimeEvent(BaseStats stats, Ability ability) => _showTimeInstance.Value = new ShowTimeInstance(stats, ability);

    public void ClearShowTime() => _showTimeInstance.Value = default;

    public void Dispose()
    {
    }
}
