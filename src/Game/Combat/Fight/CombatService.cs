using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Common.Collections;
using Talvik.Common.Services;
using Talvik.Common.Streams;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>The registry of a fight: its foes, who aims at whom, all changes of health, and the showtime.</summary>
public sealed partial class CombatService : IInitializable, IDisposable
{
    /// <summary>
    /// How many times their usual room fighters need before and behind them. The player looks down on them from the front, and would see one body in
    /// place of two.
    /// </summary>
    private const float Depth = 1.5f;

    [Inject] private readonly AbilityVFXService _abilityVFXService = null!;
    [Inject] private readonly DangerConfig _danger = null!;
    [Inject] private readonly CharacterDifficultyTierConfig _difficultyTiers = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject("enemyTemplate")] private readonly BaseStats _enemyTemplate = null!;
    [Inject("boss")] private readonly EntityTag _bossTag = null!;

    private readonly WatchedSet<BaseStats> _allEnemies = new(), _activeEnemies = new();
    private readonly WatchedSet<TargetTracker> _targetTrackers = new();
    private readonly WatchedSet<CombatZone> _combatZones = new();
    private readonly CurrentValue<ShowTimeInstance> _showTimeInstance = new(default);
    private readonly CurrentValue<int> _numPendingEnemies = new(0);
    private readonly Event<HealthChangedEvent> _onHealthChanged = new();
    private readonly Event<BaseStats> _onSeenThrough = new();
    private readonly ShowTimeFog _fog;
    private AbilityFogSettings? _activeFogSettings;
    private IDisposable? _looks;

    private float _boldness = 1, _breath = 1;

    /// <summary>Players have read that they are easy.</summary>
    private bool _isEasy;

    private bool _hasStruckHard;

    /// <summary>They ask for two things in a row, since players know how to answer one.</summary>
    private bool _foesPress;

    private bool _isAgainstGreatBoss;

    public CombatService(Stage stage)
    {
        _fog = new ShowTimeFog(stage);
        ObserveAliveEnemies = ObserveAllEnemies.Select(WhoLives).Switch();
        ObserveTargetedBaseStats = ObserveTargetTrackers.RepeatWhen(AnyTarget).Select(GroupByTarget);
        ObserveMainTarget = ObserveTargetedBaseStats.Scan((BaseStats?)null, FindMainTarget).DistinctUntilChanged();
    }

    /// <summary>All foes in the scene, inactive and dead ones included.</summary>
    public BaseStats[] AllEnemies => _allEnemies.Values;
    public Observable<BaseStats[]> ObserveAllEnemies => _allEnemies.ObserveValues;
    public Observable<BaseStats> ObserveAddedEnemy => _allEnemies.ObserveAdded;

    /// <summary>The foes that take part in the present fight.</summary>
    public BaseStats[] ActiveEnemies => _activeEnemies.Values;
    public Observable<BaseStats[]> ObserveActiveEnemies => _activeEnemies.ObserveValues;
    public Observable<BaseStats> ObserveAddedActiveEnemy => _activeEnemies.ObserveAdded;

    /// <summary>A storm has broken and has yet to ask for something. No foe hurts anybody before players could answer.</summary>
    internal bool HoldsStill { get; set; }

    /// <summary>Whether nothing hurts one of them for now, and players see that.</summary>
    public bool IsAnySheltered => Array.Exists(ActiveEnemies, static foe => foe.IsSheltered);

    /// <summary>Whether nothing hurts one of them for now, seen or not.</summary>
    public bool IsAnyBeyondHarm => Array.Exists(ActiveEnemies, static foe => foe.IsBeyondHarm);

    /// <summary>
    /// By how much more the great blows of these foes take than what they are made for: whoever leaves one unanswered feels it, and most of
    /// all from foes who are stronger than the squad. Whoever has come far can heal, shield and strike in many ways: only pressure makes
    /// players choose what to spend on whom.
    /// </summary>
    internal float Might { get; private set; } = 1;

    /// <summary>The share of the usual time for which these foes leave the player alone between two great blows.</summary>
    internal float Patience => _foesPress ? _danger.Patience / (1 + _danger.Haste * MathF.Max(0, _boldness - 1)) : 1;

    /// <summary>
    /// The share of the usual mana that plain hits bring, less from fight to fight: whoever can pay for every card has nothing to choose.
    /// </summary>
    internal float Breath => _breath * (_foesPress ? MathF.Min(1, _danger.Breath / MathF.Sqrt(_boldness)) : 1);

    /// <summary>By how much more a burst takes than usual.</summary>
    private float Bursting => _foesPress ? _danger.Bursting : 1;

    /// <summary>The share of its full health that each right answer costs a great boss.</summary>
    internal float Bite => _foesPress ? _danger.Bite : _danger.BeginnersBite;

    /// <summary>The share of a hero's health that plain blows take in a second at most.</summary>
    internal float Wearing
    {
        get
        {
            var (usual, ofBosses) = _foesPress
                ? (_danger.Wearing, _danger.WearingOfBosses) : (_danger.BeginnersWearing, _danger.BeginnersWearingOfBosses);
            return (_isAgainstGreatBoss ? usual * ofBosses : usual) * Insistence;
        }
    }

    /// <summary>How much more plain hits take than usual, and may take together. It is for foes who have only one hero left to beat.</summary>
    internal float Insistence { get; set; } = 1;

    /// <summary>How often two of these foes still ask for different things in a row.</summary>
    internal int PairsLeft { get; set; }

    /// <summary>Notes that a great boss takes its turn, and tells whether that is one of every two.</summary>
    internal bool TakesSecondTurn() => !(_hasStruckHard = !_hasStruckHard);

    /// <summary>The thing among them whose moment comes next.</summary>
    internal BaseStats? ThingInTurn { get; set; }

    /// <summary>Whether two of them ask for different things in a row next.</summary>
    internal bool IsPairDue => PairsLeft > 0 && SumUp(static foe => foe.Health) < _danger.PairsBelow * SumUp(static foe => foe.GetMaxHealth());

    /// <summary>The player's squad, the fallen too.</summary>
    internal Character[] Heroes => _partyService.LocalPlayerPartyValue?.Members ?? [];

    /// <summary>The creatures that heroes have called.</summary>
    public List<SummonedEntity> Summons { get; } = [];

    public IEnumerable<BaseStats> AliveEnemies => AllEnemies.Where(static enemy => !enemy.IsDead);
    public Observable<BaseStats[]> ObserveAliveEnemies { get; }
    public Observable<int> NumAliveEnemies => ObserveAliveEnemies.Select(static enemies => enemies.Length);

    /// <summary>
    /// The last foe has fallen, though it may not lie there yet. Nothing is to draw the eye away from it. Things that still stand there break by
    /// themselves.
    /// </summary>
    public bool IsDecided => AllEnemies.Length > 0 && Array.TrueForAll(AllEnemies, static enemy => enemy.IsDead || enemy.IsThing);

    /// <summary>Something has just left with what was in it. Heroes look after it, and cheer at nothing.</summary>
    public bool IsLootLost => Array.Exists(AllEnemies, static foe => foe.IsOffWithLoot);

    /// <summary>Whether a boss, great or small, leads this fight.</summary>
    public bool IsOfBoss => Array.Exists(AllEnemies, static enemy => EnemyConfig.Of(enemy) is { LeadsFight: true });

    /// <summary>The boss of this fight has fallen, and that has ended it: nobody else comes.</summary>
    internal bool IsBossBeaten => Array.Exists(AllEnemies, static enemy => enemy.IsDead && EnemyConfig.Of(enemy) is { LeadsFight: true });

    public Observable<bool> AnyEnemiesActive => ObserveActiveEnemies.Select(static enemies => enemies.Length > 0);

    /// <summary>Whether any foe is registered; dead ones count until they are destroyed.</summary>
    public Observable<bool> AnyEnemiesAlive => ObserveAllEnemies.Select(static enemies => enemies.Length > 0);

    /// <summary>
    /// Whether a foe is active (published one frame late) or about to appear. A reinforcement that has just arrived counts at once:
    /// it is no longer pending, and the room would be won in that one frame.
    /// </summary>
    public Observable<bool> InCombat =>
        AnyEnemiesActive.DelayFrame(1, StreamTime.Delays)
            .CombineLatest(_numPendingEnemies, (anyActive, pending) => pending > 0 || anyActive || ActiveEnemies.Length > 0);

    public TargetTracker[] TargetTrackers => _targetTrackers.Values;
    public Observable<TargetTracker[]> ObserveTargetTrackers => _targetTrackers.ObserveValues;
    public Observable<CombatZone[]> ObserveCombatZones => _combatZones.ObserveValues;

    /// <summary>Each fighter that is a target, with the trackers that aim at them.</summary>
    public Observable<TargetedBaseStats[]> ObserveTargetedBaseStats { get; }

    /// <summary>The foe whom most heroes fight; none while they fight nobody.</summary>
    public Observable<BaseStats?> ObserveMainTarget { get; }

    public ShowTimeInstance ShowTimeInstance => _showTimeInstance.Value;
    public Observable<ShowTimeInstance> ObserveShowTimeInstance => _showTimeInstance;

    /// <summary>The outcome of every change of health, for all fighters.</summary>
    public Observable<HealthChangedEvent> OnHealthChanged => _onHealthChanged;

    /// <summary>The blow that fells the last foe of a fight without a boss.</summary>
    public Observable<HealthChangedEvent> ObserveLastBlow => _onHealthChanged.Where(change =>
        change is { IsFelled: true, Target.IsThing: false } && IsDecided && !AreMoreComing && EnemyConfig.Of(change.Target) is { LeadsFight: false });

    /// <summary>Tells of each foe that went on with its great blow, since it knew the trick that was to stop it.</summary>
    public Observable<BaseStats> OnSeenThrough => _onSeenThrough;

    public void Initialize() => _looks = _abilityVFXService.VFXSettings.Subscribe(settings =>
    {
        if (settings != null) _activeFogSettings = settings.UseFog ? settings.FogSettings : null;
    });

    public void Dispose() => _looks?.Dispose();

    /// <summary>The targeted entities that have a component of this type.</summary>
    public Observable<TargetedEntity<T>[]> ObserveTargeted<T>() where T : class => ObserveTargetedBaseStats.Select(static all => all
        .Select(static entry => (Part: entry.Targeted.ComponentCache.GetCachedComponent<T>(), entry.Trackers))
        .Where(static entry => entry.Part != null)
        .Select(static entry => new TargetedEntity<T>(entry.Part!, entry.Trackers)).ToArray());

    /// <param name="power">Of all foes together.</param>
    /// <param name="boldness">
    /// How much they dare at once: what makes danger rise from the first fight of a run to its last. Bosses great and small never hold back.
    /// </param>
    /// <param name="pairs">How often two of them ask for different things in a row.</param>
    /// <param name="isGentle">Whether they strike no harder for that.</param>
    /// <param name="threat">
    /// How much the fight is worth, as players have read it. Whoever was called easy for a squad that is well stays so. None if that is not known.
    /// </param>
    /// <param name="breath">The share of the usual mana that plain hits bring in this fight.</param>
    public void MeasureFoes(int power, float boldness = 1, int pairs = 0, bool isGentle = false, int? threat = null, float breath = 1)
    {
        _isEasy = threat != null && _difficultyTiers.IsEasy(_partyService.RestedStrength, threat.Value);
        float grimness = Math.Clamp((power - _danger.Usual) / (_danger.Grim - _danger.Usual), 0, 1);
        if (pairs > 0 && boldness > 1) boldness = 1 + (boldness - 1) * float.Lerp(_danger.BoldnessOfUsual, _danger.BoldnessOfGrim, grimness);
        _isAgainstGreatBoss = AliveEnemies.Any(static foe => EnemyConfig.Of(foe) is { IsBoss: true });
        (_boldness, _breath, _foesPress, _hasStruckHard) = (boldness, breath, pairs > 0 && !isGentle, false);
        bool isOutgrown = _isEasy && _foesPress && !_isAgainstGreatBoss;
        PairsLeft = isOutgrown ? 0 : pairs;
        float above = MathF.Pow(power / (_danger.UsualPower * Math.Max(1, _partyService.PlayerPowerLevel)), _danger.Steepness);
        Might = MathF.Min((_foesPress ? _danger.Heavier : 1) * (MathF.Max(above, 1) + grimness * _danger.Harder), _danger.GreatestMight);
        if (_foesPress) Might *= 1 + _danger.Daring * MathF.Max(0, boldness - 1);
        if (boldness <= 1 && !isGentle && !isOutgrown) return;
        foreach (var foe in AliveEnemies)
        {
            if (foe.IsThing) continue;
            float more = isOutgrown ? OutgrownOf(foe) : isGentle ? LastingOf(foe) : 1 + StaminaOf(foe) * (boldness - 1);
            if (EnemyConfig.Of(foe) is { IsBoss: true })
            {
                foe.Endurance = more;
                if (!isGentle) more *= _danger.BeyondCards;
            }
            foe.AddStatModifier(Stat.MaxHealth, more, isMultiplier: true, modifyBase: false);
        }
    }

    private float LastingOf(BaseStats foe) => EnemyConfig.Of(foe) is { LeadsFight: true } ? _danger.LastingOfBosses : _danger.Lasting;

    private float OutgrownOf(BaseStats foe) => EnemyConfig.Of(foe) is { LeadsFight: true } ? _danger.OutgrownOfMiniBosses : _danger.Outgrown;

    private float StaminaOf(BaseStats foe) => EnemyConfig.Of(foe) switch
    {
        { IsBoss: true } => _danger.StaminaOfBosses,
        { LeadsFight: true } => _danger.StaminaOfMiniBosses,
        _ => _danger.Stamina,
    };

    /// <summary>
    /// The share of full health that a blow is to take, of what it would. Where it is lighter than others, no might makes up for that. Whoever was
    /// told to wait and did not feels all of it, up to a limit.
    /// </summary>
    internal float Lighten(float share, Ability? blow) => blow?.ChargeModule switch
    {
        AbilityGreatBlowChargeModule { IsBearable: true } => MathF.Min(share, _danger.Bearable) / Might,
        AbilityGreatBlowChargeModule { IsTrap: true } => MathF.Min(share, _danger.Trap / Might),
        _ => share,
    };

    /// <summary>The share of anybody's health that the great blows of this foe take at once. 1 sets no limit.</summary>
    internal float GreatestBlowOf(BaseStats foe)
    {
        bool isGreatBoss = EnemyConfig.Of(foe) is { IsBoss: true };
        if (!isGreatBoss && foe.Config is not { GreatestBlow: < 1 }) return 1;
        float share = isGreatBoss ? _danger.MostOfBosses : EnemyConfig.Of(foe) is { LeadsFight: true }
            ? MathF.Min(foe.Config!.GreatestBlow * (_foesPress ? _danger.Greater : 1) * MathF.Max(_boldness, 1), _danger.MostOfMiniBosses)
            : MathF.Min(foe.Config!.GreatestBlow * MathF.Min(_boldness, 1 + _danger.Rising * (_boldness - 1)), _danger.MostOfOthers);
        return _isEasy ? MathF.Min(share, _danger.MostOfEasy) : share;
    }

    private float SumUp(Func<BaseStats, float> healthOf) => AllEnemies.Where(static foe => !foe.IsThing).Sum(healthOf);

    /// <summary>Whether players have a card ready for a hero who has next to nothing left.</summary>
    internal bool CanBeSaved(BaseStats hero) => GreatBlows.CanBeSaved(hero, Heroes);

    public void RegisterEncounter(BaseStats enemy) => _allEnemies.Add(enemy);
    public void UnregisterEncounter(BaseStats enemy) => _allEnemies.Remove(enemy);
    public void AddActiveEnemy(BaseStats enemy) => _activeEnemies.Add(enemy);
    public void RemoveActiveEnemy(BaseStats enemy) => _activeEnemies.Remove(enemy);

    /// <summary>The first foe who bears the mark, else the nearest. Things are left to cards.</summary>
    public BaseStats? FindMarkedOrNearestEnemy(Vector3 from, EntityTag mark)
    {
        BaseStats? nearest = null;
        float shortest = float.PositiveInfinity;
        foreach (var enemy in ActiveEnemies)
        {
            if (enemy.HasEntityTag(mark)) return enemy;
            if (enemy.IsThing) continue;
            float distance = Vector3.DistanceSquared(from, enemy.Transform.Position);
            if (distance < shortest) (nearest, shortest) = (enemy, distance);
        }
        return nearest;
    }

    /// <summary>Foes are about to appear.</summary>
    internal bool AreMoreComing => _numPendingEnemies.Value > 0;

    /// <summary>Counts a foe that is about to appear, so that the fight does not end before it does.</summary>
    public void RegisterPendingEnemy() => _numPendingEnemies.Value++;
    public void UnregisterPendingEnemy() => _numPendingEnemies.Value--;

    public void RegisterTargetTracker(TargetTracker tracker) => _targetTrackers.Add(tracker);
    public void UnregisterTargetTracker(TargetTracker tracker) => _targetTrackers.Remove(tracker);
    public void RegisterCombatZone(CombatZone zone) => _combatZones.Add(zone);
    public void UnregisterCombatZone(CombatZone zone) => _combatZones.Remove(zone);

    public void HealthChanged(HealthChangedEvent change)
    {
        _onHealthChanged.Publish(change);
        if (FindCombo(change) is { } combo) TriggerStatusEffectCombo(change, combo);
    }

    public void SawThrough(BaseStats foe) => _onSeenThrough.Publish(foe);

    /// <summary>Everybody else who lives and whom this fighter would not fight: foes first, then the player's party.</summary>
    public List<BaseStats> GetAllies(BaseStats fighter)
    {
        var members = Heroes.Where(static member => member.Object.ActiveInScene);
        return [.. AliveEnemies.Concat(members.Select(static member => member.Stats))
            .Where(other => other != fighter && !other.IsDead && fighter.GetAllegiance()?.CanEngageInCombatWith(other.Object) == false)];
    }

    /// <summary>Sends every active foe a zero change of health that names the healer.</summary>
    public void ApplyHealThreat(HealthChangedSource change)
    {
        var threat = new HealthChangedSource(change.Entity, 0)
        {
            ThreatValue = change.ThreatValue,
            Crit = change.Crit,
            Resurrect = change.Resurrect,
            DrawText = false,
            PlayHitVFX = false,
        };
        foreach (var enemy in ActiveEnemies) enemy.ModifyHealth(threat);
    }

    /// <summary>In a fight. On their way through a room heroes walk closer together.</summary>
    public void KeepFightersApart(bool inFight) => GameLoop.Current.Crowd.Depth = inFight ? Depth : 1;

    /// <param name="powerLevel">Decides the foe's level.</param>
    /// <param name="isActive">Fights at once, without waiting for the others.</param>
    public BaseStats CreateEnemy(EnemyConfig enemyConfig, int powerLevel, Vector3 position, Quaternion rotation, SceneObject? parent,
        bool isActive)
    {
        var enemy = new EnemyFactory(_enemyTemplate, _bossTag).Create(enemyConfig, powerLevel, position, rotation, parent);
        if (isActive) AddActiveEnemy(enemy);
        return enemy;
    }

    /// <summary>Starts a showtime for this ability, taking over one that is running.</summary>
    public void RegisterShowTimeEvent(BaseStats? stats, Ability ability)
    {
        _fog.Begin(_activeFogSettings);
        _showTimeInstance.Value = new ShowTimeInstance(stats, ability);
    }

    public void ClearShowTime()
    {
        _fog.End();
        _showTimeInstance.Value = default;
    }

    /// <summary>Shows the fog of showtimes for one frame, so that its first use in a fight costs nothing.</summary>
    internal async Task PreloadFog()
    {
        _fog.Begin(_activeFogSettings);
        await Wait.NextFrame();
        _fog.End();
    }

    /// <summary>Those of the fighters who live, told anew whenever one of them falls or rises.</summary>
    internal static Observable<BaseStats[]> WhoLives(BaseStats[] fighters) =>
        fighters.Select(static fighter => fighter.ObserveIsDead()).CombineLatestList()
            .Select(_ => Array.FindAll(fighters, static fighter => !fighter.IsDead));

    private static Observable<Unit> AnyTarget(TargetTracker[] trackers) =>
        trackers.Select(static tracker => tracker.ObserveTarget.Skip(1).AsUnitObservable()).Merge();

    private static TargetedBaseStats[] GroupByTarget(TargetTracker[] trackers) =>
        [.. trackers.Where(static tracker => tracker.Target != null).GroupBy(static tracker => tracker.Target!)
            .Select(static group => new TargetedBaseStats(group.Key, [.. group]))];

    /// <summary>Of two whom equally many fight it stays the one before, so that it does not change to and fro.</summary>
    private BaseStats? FindMainTarget(BaseStats? before, TargetedBaseStats[] targeted) => targeted
        .Where(entry => Array.IndexOf(ActiveEnemies, entry.Targeted) >= 0)
        .OrderByDescending(static entry => entry.Trackers.Count(static tracker => tracker.Object.Get<BaseStats>() is not { IsDead: true }))
        .ThenByDescending(entry => entry.Targeted == before)
        .FirstOrDefault().Targeted;
}
