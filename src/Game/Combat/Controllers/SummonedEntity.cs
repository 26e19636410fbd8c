using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Common.Objects;
using Talvik.Cutscenes;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>
/// A creature that an ability has called: it fights the nearest enemy and keeps near its summoner. Whom the whole squad calls appears in
/// front of the fight, where the player sees it.
/// </summary>
public class SummonedEntity : Behaviour, IEntity
{
    private const float STOPPING_DISTANCE_SQR = 0.01f;

    /// <summary>The share of a wanted distance at which the creature stops.</summary>
    private const float Margin = 0.9f;

    /// <summary>Tried in this order. The range of the first decides how near the creature goes to its target.</summary>
    [Authored] private Ability[] _attacks = [];

    /// <summary>Follows its summoner, and returns when it has strayed.</summary>
    [Authored] private bool _canMove = true;

    /// <summary>Metres from the summoner at which it rests.</summary>
    [Authored] private float _minStickDistance;

    /// <summary>Metres from the summoner beyond which it breaks off a fight and returns.</summary>
    [Authored] private float _maxStickDistance;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CutsceneService _cutsceneService = null!;
    [Inject("focustarget")] private readonly EntityTag _priorityTag = null!;

    private readonly CurrentValue<SummonedEntityState> _currentState = new(SummonedEntityState.Idle);
    private CharacterMovement _movement = null!;
    private Footwork _footwork = null!;
    private AbilitySet _abilitySet = null!;
    private TargetTracker _targetTracker = null!;
    private AbstractAbilitySet? _summmonerAbilitySet;
    private float _maxTargetDistance;
    private Guid? _showTimeModifier;

    public EntityComponentCache ComponentCache { get; private set; } = null!;
    public BaseStats Stats { get; private set; } = null!;
    public Observable<SummonedEntityState> CurrentState => _currentState;
    public SummonedEntityState CurrentStateValue => _currentState.Value;
    public bool IsDead => Stats.IsDead;

    /// <summary>The whole squad has called it, and not one of its heroes.</summary>
    public bool IsOfSquad => _summmonerAbilitySet is { Character: null };

    /// <summary>The creature acts only while this is set.</summary>
    public bool IsActive { get; set; }

    private Vector3? SummonerPosition => _summmonerAbilitySet is { IsDestroyed: false } set ? set.AbilitySetTransform.Position : null;

    public Observable<bool> ObserveIsDead() => Stats.ObserveIsDead();

    public void Setup(AbstractAbilitySet summoner) => _summmonerAbilitySet = summoner;

    protected override void OnCreated()
    {
        ComponentCache = EntityComponentCache.CreateCache(this);
        Stats = ComponentCache.GetCachedComponent<BaseStats>()!;
        _movement = ComponentCache.GetCachedComponent<CharacterMovement>()!;
        _footwork = Object.Get<Footwork>()!;
        _targetTracker = ComponentCache.GetCachedComponent<TargetTracker>()!;
        _abilitySet = ComponentCache.GetCachedComponent<AbilitySet>()!;
    }

    protected override void OnStarted()
    {
        var cutsceneHold = new PaceHold(Stats);
        Keep(ObserveIsDead().Where(static dead => dead).Subscribe(_ => _currentState.Value = SummonedEntityState.Idle));
        Keep(_abilitySet.ObserveAbilities().Subscribe(abilities => _maxTargetDistance = abilities.FirstOrDefault()?.MaxRange ?? 0));
        Keep(_combatService.ObserveShowTimeInstance.DistinctUntilChanged().Subscribe(FreezeDuring));
        Keep(_cutsceneService.ObserveCutsceneActive.DistinctUntilChanged().Subscribe(active => cutsceneHold.Set(active ? 0 : null)));
        _abilitySet.SetActionList(_attacks);
        if (IsOfSquad && Object.Get<StagePlace>()!.FindForemostFoe() is { } foe) _footwork.Join(foe);
    }

    protected override void OnEnabled() => _combatService.Summons.Add(this);

    protected override void OnDisabled() => _combatService.Summons.Remove(this);

    protected override void OnFrame()
    {
        if (!IsActive || Stats.IsIncapacitated) return;
        switch (CurrentStateValue)
        {
            case SummonedEntityState.Combat: AttackBehaviour(); break;
            case SummonedEntityState.ForceFollow: ForceFollowBehaviour(); break;
            default: IdleBehaviour(); break;
        }
    }

    protected virtual void AttackBehaviour()
    {
        if (TryForceFollowSummoner()) return;
        var target = _footwork.Step(GetClosestEnemy());
        SetTarget(target);
        if (target == null)
        {
            _currentState.Value = SummonedEntityState.Idle;
            return;
        }

        var way = target.Transform.Position - Transform.Position;
        bool reaches = way.LengthSquared() <= _maxTargetDistance * _maxTargetDistance;
        if (!_abilitySet.IsCasting() && Act(target, reaches)) _movement.CancelNavigation();
        else if (!reaches && !_footwork.Leads) _movement.NavigateTo(FindIdealCombatPosition(target));
        TurnAlong(way.WithY(0));
    }

    protected virtual void ForceFollowBehaviour()
    {
        if (IsWithinSummonerRange() && TryStartCombat()) return;
        var rest = GetPositionNextToSummoner();
        _movement.NavigateTo(rest);
        if (Vector3.DistanceSquared(Transform.Position, rest) <= STOPPING_DISTANCE_SQR) _currentState.Value = SummonedEntityState.Idle;
    }

    protected virtual void IdleBehaviour()
    {
        if (!TryStartCombat() && _canMove) _movement.NavigateTo(GetPositionNextToSummoner());
    }

    private void TurnAlong(Vector3 way)
    {
        if (way == Vector3.Zero) return;
        float step = GameTime.Delta * Stats.GetStatValue(Stat.TimeScale);
        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, Angles.LookRotation(way, Vector3.UnitY), step);
    }

    /// <summary>What it does from where it stands, as for its friends, waits for no foe in reach.</summary>
    private bool Act(BaseStats target, bool reaches)
    {
        var abilities = _abilitySet.ActionList;
        for (int i = 0; i < abilities.Count; i++)
            if ((reaches || abilities[i].CastType == AbilityCastType.Self) && _abilitySet.TryAbility(abilities[i], target)) return true;
        return false;
    }

    /// <summary>Freezes the creature during a showtime. Unlike in a cutscene, its cooldowns run on.</summary>
    private void FreezeDuring(ShowTimeInstance showTime)
    {
        if (_showTimeModifier is { } held) Stats.RemoveStatModifier(Stat.TimeScale, held);
        _showTimeModifier = showTime.Ability == null
            ? null : Stats.AddStatModifier(Stat.TimeScale, 0, isMultiplier: true, modifyBase: true);
    }

    private BaseStats? GetClosestEnemy() => _combatService.FindMarkedOrNearestEnemy(Transform.Position, _priorityTag);

    private void SetTarget(BaseStats? target) => _targetTracker.SetTarget(target);

    private bool TryStartCombat()
    {
        if (GetClosestEnemy() is not { } target) return false;
        SetTarget(target);
        _currentState.Value = SummonedEntityState.Combat;
        return true;
    }

    private bool TryForceFollowSummoner()
    {
        if (!_canMove || SummonerPosition is not { } summoner || IsWithinStickDistance(summoner)) return false;
        _currentState.Value = SummonedEntityState.ForceFollow;
        return true;
    }

    /// <summary>The summoner must be near too: else the creature would begin a fight, break it off, and never take a step back.</summary>
    private bool IsWithinSummonerRange() =>
        IsWithinStickDistance(GetPositionNextToSummoner()) && (SummonerPosition is not { } summoner || IsWithinStickDistance(summoner));

    private bool IsWithinStickDistance(Vector3 point) =>
        Vector3.DistanceSquared(Transform.Position, point) <= _maxStickDistance * _maxStickDistance;

    private Vector3 GetPositionNextToSummoner() => SummonerPosition is { } summoner ? ShortOf(summoner, _minStickDistance) : Vector3.Zero;

    private Vector3 FindIdealCombatPosition(BaseStats target) => ShortOf(target.Transform.Position, _maxTargetDistance);

    private Vector3 ShortOf(Vector3 point, float distance) => point - (point - Transform.Position).SafeNormalise() * Margin * distance;
}

public enum SummonedEntityState
{
    Idle = 0,
    ForceFollow = 1,
    Combat = 2,
}
