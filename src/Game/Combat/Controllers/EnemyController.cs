using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>A foe who fights: aims anew in each frame and strikes with whatever reaches the target.</summary>
public abstract class EnemyController : Behaviour
{
    private const float TurnSpeed = 270; // degrees per second

    /// <summary>Cosine of half a degree: a foe that looks so straight at its target turns no further.</summary>
    private const float Facing = 0.99996f;

    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private readonly List<BaseStats> _candidates = [];

    /// <summary>All that it does by choice. Its passive abilities, which are more, look after themselves.</summary>
    private Ability[] _strikes = [];
    private BaseStats _stats = null!;
    private TargetTracker _targetTracker = null!;

    /// <summary>The behaviour type for which this controller is enabled.</summary>
    public abstract CombatBehaviourType CombatType { get; }

    protected virtual bool MayStrike => true;

    /// <summary>Nobody can push it.</summary>
    protected bool IsSturdy => _stats.GetStatValue(Stat.Sturdy) > 0;
    protected AbilitySet AbilitySet { get; private set; } = null!;
    protected CharacterMovement Movement { get; private set; } = null!;

    /// <summary>The living hero that the first ability's target module ranks highest.</summary>
    public BaseStats? GetBestTarget()
    {
        if (AbilitySet.ActionList.Count == 0) return null;
        _candidates.Clear();
        foreach (var character in _characterService.SpawnedCharacters)
            if (!character.Stats.IsDead) _candidates.Add(character.Stats);
        return AbilitySet.ActionList[0].TargetModule.FindBestTarget(_candidates);
    }

    /// <summary>Whom it fights just now.</summary>
    public BaseStats? Target => _targetTracker.Target;

    public void SetTarget(BaseStats? target) => _targetTracker.SetTarget(target);

    protected override void OnCreated()
    {
        _stats = Object.Get<BaseStats>()!;
        _targetTracker = Object.Get<TargetTracker>()!;
        AbilitySet = Object.Get<AbilitySet>()!;
        Movement = Object.Get<CharacterMovement>()!;
    }

    protected override void OnStarted() => Keep(AbilitySet.ObserveActionList()
        .Subscribe(abilities => _strikes = [.. abilities.Where(static ability => ability.Type != AbilityType.PassiveAbility)]));

    /// <summary>In a showtime foes begin nothing, just as heroes do not: pressing a key would cost the squad a round of blows.</summary>
    protected override void OnFrame()
    {
        if (AbilitySet.AbilitiesDisabled || _combatService.ShowTimeInstance.Ability != null) return;
        var target = ChooseTarget();
        SetTarget(target);
        if (target != null) AttackBehaviour(target);
    }

    protected virtual BaseStats? ChooseTarget() => GetBestTarget();

    protected virtual void AttackBehaviour(BaseStats target)
    {
        if (MayStrike) TryAbilities(target);
        TurnTo(target);
    }

    /// <summary>Tries what reaches the target, in the order of the list, until something works.</summary>
    protected void TryAbilities(BaseStats target)
    {
        if (AbilitySet.AbilityInProgress()) return;
        float distance = Vector3.DistanceSquared(Transform.Position, target.Transform.Position);
        foreach (var ability in _strikes)
        {
            if (distance > ability.MaxRange * ability.MaxRange) Approach(target, ability);
            else if (ability.Phase == AbilityPhase.Idle && AbilitySet.TryAbility(ability, Aim(ability, target)))
            {
                Movement.CancelNavigation();
                return;
            }
        }
    }

    /// <summary>Called for each ability whose range does not reach the target.</summary>
    protected virtual void Approach(BaseStats target, Ability ability)
    {
    }

    /// <summary>What is meant for somebody, such as a healer, is aimed there. All else strikes the one who is fought, and so do plain hits.</summary>
    private BaseStats Aim(Ability ability, BaseStats target)
    {
        if (ability.Type == AbilityType.BasicAttack || !ability.CanCast(target)) return target;
        if (ability.TargetModule.HasPreference) target = ability.TargetModule.CheckForTarget() ?? target;
        return GreatBlows.FindClearAim(ability, target, _characterService.SpawnedCharacters, _combatService);
    }

    private void TurnTo(BaseStats target)
    {
        var way = (target.Transform.Position - Transform.Position).WithY(0);
        if (way == Vector3.Zero || AbilitySet.IsCasting() || Vector3.Dot(Transform.Forward, way) > Facing * way.Length()) return;
        float degrees = TurnSpeed * GameTime.Delta * _stats.GetStatValue(Stat.TimeScale);
        Transform.Rotation = Transform.Rotation.RotateTowards(Angles.LookRotation(way, Vector3.UnitY), degrees);
    }
}
