using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Allegiance;
using Talvik.Common.Maths;
using Talvik.Common.Objects;
using Talvik.Config;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Says whom an ability may be cast at and, when nobody chose, who is the best target.</summary>
public partial class AbilityTargetModule : AbilityModule
{
    private const float Rounding = 0.01f;

    [Authored] private AbilityTargetType _targetType;

    /// <summary>Layers on which targets stand.</summary>
    [Authored] private LayerMask _targetLayerMask = new(1025);

    /// <summary>The farthest that a target may be from the caster, in metres.</summary>
    [Authored] private float _maxRange;

    /// <summary>The ability's area of effect, for telegraphs, area effects and fans of projectiles.</summary>
    [Authored] private AbilityShape? _targetShape;

    /// <summary>Rules that score targets when the player chose none; the scores are added up.</summary>
    [Authored] private List<AutoTargetPriority> _targetPriortyList = [];

    /// <summary>Tags that the entity-tag priority prefers.</summary>
    [Authored] private List<EntityTag> _priorityEntityTags = [];

    /// <summary>Cliques that the clique priority prefers.</summary>
    [Authored] private List<ElementalType> _priorityElementalTypes = [];

    /// <summary>Whether the most obvious target is rather the nearest (1) or the one ahead (0).</summary>
    [Authored] private float _targetPriorityLerpFactor = 0.5f;

    /// <summary>Targets with a score of 0 are left out.</summary>
    [Authored] private bool _strictTargeting;

    /// <summary>Whether the number of targets is limited, and to how many.</summary>
    [Authored] private protected bool _limitTargets;
    [Authored] private protected int _maxTargets = 1;

    /// <summary>Takes one of the targets by chance.</summary>
    [Authored] private protected bool _chooseOneRandomTarget;
    [Authored] private bool _includeDeadTargets;

    /// <summary>Where it lands moves along with its target while it is wound up.</summary>
    [Authored] private bool _followsTarget;

    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private readonly List<BaseStats> _candidates = [];
    private AssignedAllegiance? _allegiance;
    private Vector3 _lockedTargetPosition;
    private Quaternion _lockedTargetRotation = Quaternion.Identity;
    private (float Primary, float Secondary) _authoredSize;

    public AbilityTargetType TargetType => _targetType;
    public float MaxRange => _maxRange;

    /// <summary>How many of so many who stand together one cast reaches.</summary>
    public virtual int CountReached(int present) => _targetShape == null ? 1 : present;

    public bool FollowsTarget
    {
        get => _followsTarget;
        set => _followsTarget = value;
    }

    /// <summary>Whether it says whom it likes best, instead of taking the most obvious.</summary>
    public bool HasPreference => _targetPriortyList is not [.., AutoTargetPriority.MostObvious];
    public LayerMask TargetLayerMask => _targetLayerMask;

    /// <summary>Where the present cast lands.</summary>
    public Vector3 TargetPosition => _lockedTargetPosition;
    public Quaternion TargetRotation => _lockedTargetRotation;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        ability.TargetShape = _targetShape ?? new AbilityShape();
        _authoredSize = (ability.ShapePrimarySize, ability.ShapeSecondarySize);
        if (_targetPriortyList is [] or [AutoTargetPriority.Combo]) _targetPriortyList.Add(AutoTargetPriority.MostObvious);
        _allegiance = AbilitySource.ComponentCache.GetCachedComponent<AssignedAllegiance>();
        Keep(_configService.ObserveConfig<CombatConfig>().Subscribe(config => _useComboTargeting = config.EnableComboTargeting));
    }

    /// <summary>Fixes where the cast lands: on the first target, or as far ahead as it reaches.</summary>
    public override void Activate(BaseStats[] targets)
    {
        var place = AbilitySource.AbilitySetTransform;
        _lockedTargetRotation = place.Rotation;
        if (BaseAbility.CastType == AbilityCastType.Self) _lockedTargetPosition = place.Position;
        else if (targets is [{ IsDestroyed: false } target, ..]) _lockedTargetPosition = target.Transform.Position;
        else _lockedTargetPosition = place.Position + place.Forward * MaxRange;
    }

    /// <summary>The ability is still wound up, and its target may have moved.</summary>
    internal void Follow(BaseStats? target)
    {
        if (FollowsTarget && target is { IsDestroyed: false, IsDead: false }) _lockedTargetPosition = target.Transform.Position;
    }

    public void SetLockedTargetPosition(Vector3 position) => _lockedTargetPosition = position;

    public void SetLockedTargetRotation(Quaternion rotation) => _lockedTargetRotation = rotation;

    /// <summary>For target modules whose reach follows the ability's shape. Neither this one nor the global one does.</summary>
    public virtual void UpdateTargetShape(float primaryMeasure, float secondaryMeasure)
    {
    }

    /// <summary>The fighters that a cast at this target affects.</summary>
    public virtual BaseStats[] GetTargets(BaseStats? target)
    {
        _candidates.Clear();
        if (IsFor(AbilityTargetType.Self) && AbilitySource.Stats is { } caster) _candidates.Add(caster);
        if (IsValidTarget(target, checkDistance: true, _includeDeadTargets)) _candidates.Add(target!);
        return Choose(_candidates);
    }

    public bool IsValidTarget(BaseStats? target, bool checkDistance, bool includeDead)
    {
        if (EngineObjectUtils.IsNull(target) || (!includeDead && target.IsDead)) return false;
        if (checkDistance && Vector3.Distance(AbilitySource.AbilitySetTransform.Position, target.Transform.Position) > _maxRange)
            return false;
        bool refuses = BaseAbility.Type == AbilityType.BasicAttack
            ? target.GetStatValue(Stat.AutoAttackable) == 0
            : target.GetStatValue(Stat.Untargetable) > 0;
        return !refuses && TargetAttitudeMatchesType(target, Attitudes.Friendly);
    }

    /// <summary>Whether the target type accepts the target. Allies are those met with this attitude, enemies all others.</summary>
    public virtual bool TargetAttitudeMatchesType(BaseStats target, Attitudes attitude)
    {
        if (IsFor(AbilityTargetType.Self) && target.Object == _allegiance?.Object) return true;
        return IsFor(TargetMatchesAttitude(target, attitude) ? AbilityTargetType.Ally : AbilityTargetType.Enemy);
    }

    public virtual bool TargetMatchesAttitude(BaseStats target, Attitudes attitude) =>
        (_allegiance?.GetAttitudeTowards(target.Object) ?? Attitudes.Neutral) == attitude;

    public bool TargetLayerMatches(BaseStats target) => _targetLayerMask.Contains(target.Object.Layer);

    /// <summary>Everybody in the fight who is a valid target: foes first, then the player's party.</summary>
    public List<BaseStats> GetAllTargets(bool useDistanceCheck)
    {
        var all = new List<BaseStats>();
        GetAllTargets(useDistanceCheck, all);
        return all;
    }

    /// <summary>Shifts, turns and scales the target area, for one of several casts in a row.</summary>
    /// <param name="position">An offset in the owner's space.</param>
    /// <param name="scale">0 changes nothing.</param>
    public virtual void ApplyTransformation(Ability abilitySource, AbstractAbilitySet source, Vector3 position, float angle, float scale)
    {
        var place = source.AbilitySetTransform;
        _lockedTargetPosition += place.ToWorld(position) - place.Position;
        _lockedTargetRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle * MathUtils.Degrees2Radians);
        if (scale == 0) return;
        abilitySource.ShapePrimarySize *= scale;
        abilitySource.ShapeSecondarySize *= scale;
    }

    public virtual void ResetTransformation(Ability abilitySource)
    {
        _lockedTargetPosition = Vector3.Zero;
        _lockedTargetRotation = Quaternion.Identity;
        (abilitySource.ShapePrimarySize, abilitySource.ShapeSecondarySize) = _authoredSize;
    }

    /// <summary>Asked in every frame: `HasFlag` would cost memory.</summary>
    private bool IsFor(AbilityTargetType type) => (_targetType & type) != 0;

    private protected BaseStats[] Choose(List<BaseStats> targets) =>
        _chooseOneRandomTarget && targets.Count > 0 ? [targets[GameRandom.Below(targets.Count)]] : [.. targets];

    private void GetAllTargets(bool useDistanceCheck, List<BaseStats> all)
    {
        var place = AbilitySource.AbilitySetTransform.Position;
        float reach = useDistanceCheck ? (_maxRange + Rounding) * (_maxRange + Rounding) : float.PositiveInfinity;
        foreach (var enemy in _combatService.ActiveEnemies) Consider(enemy);
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        foreach (var member in party.Members)
            if (member.Object.ActiveInScene) Consider(member.Stats);

        // Many look for targets in every frame, and most are too far away: these are sorted out first.
        void Consider(BaseStats target)
        {
            if (Vector3.DistanceSquared(place, target.Transform.Position) > reach) return;
            if (IsValidTarget(target, useDistanceCheck, _includeDeadTargets)) all.Add(target);
        }
    }
}
