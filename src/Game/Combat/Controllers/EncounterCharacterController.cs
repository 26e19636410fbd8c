using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>A hero who fights with their plain attack, and keeps their formation slot while there is nobody to hit.</summary>
public sealed class EncounterCharacterController : Behaviour
{
    /// <summary>How far inside their reach heroes like to stand.</summary>
    private const float MovementWiggleRoom = 1.5f;

    /// <summary>Metres that heroes go to strike a foe that stands open. It does so for a few seconds only.</summary>
    private const float WayToOpening = 3;

    /// <summary>Metres from a friend at which a hero digs for them.</summary>
    private const float ArmsLength = 1.8f;

    /// <summary>By how much of their health a hero must be worse off than a tank for him to come and help.</summary>
    private const float Concern = 0.1f;

    /// <summary>How quickly a fallen hero slides aside, and the seconds until they do so again if somebody stands in them.</summary>
    private const float SlideRate = 6, BetweenRests = 1;

    /// <summary>How quickly the hero turns.</summary>
    [Authored] private float _rotationLerpSpeed = 5;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject("focustarget")] private readonly EntityTag _priorityTag = null!;

    private Character _character = null!;
    private Footwork _footwork = null!;
    private TargetTracker _targetTracker = null!;
    private Vector3 _formationPosition;
    private Quaternion _formationRotation;

    /// <summary>Where the hero lies, once fallen.</summary>
    private Vector3? _rest;
    private float _sinceRest;

    private CharacterMovement Movement => _character.Movement;
    private AbilitySet AbilitySet => _character.AbilitySet;
    private Ability? BasicAttack => AbilitySet.ActionList is [var first, ..] ? first : null;

    protected override void OnCreated()
    {
        _character = Object.Get<Character>()!;
        _footwork = Object.Get<Footwork>()!;
        _targetTracker = Object.Get<TargetTracker>()!;
    }

    protected override void OnStarted() => Keep(Observable.Merge(
        _partyService.ObservePartyTransform.AsUnitObservable(),
        _characterService.ObserveSpawnedCharacters().AsUnitObservable(), // the party closes up when a hero is hidden
        _partyService.ObservePlayerPartyMembers
            .Select(static members => members.Select(static member => member.Stats.ObserveIsDead()).Merge()).Switch().AsUnitObservable(),
        _character.ObserveOwningParty.Select(static party => party?.Formation.ObserveFormation ?? Observable.Never<IFormation>()).Switch()
            .AsUnitObservable())
        .Subscribe(_ => FindFormationSlot()));

    /// <summary>Looks the slot up anew, since the party may have moved while this controller was off.</summary>
    protected override void OnEnabled()
    {
        (_formationPosition, _formationRotation) = (Transform.Position, Transform.Rotation);
        FindFormationSlot();
    }

    protected override void OnFrame()
    {
        if (_character.Stats.IsDead && _combatService.ActiveEnemies.Length > 0) LieAside();
        else _rest = null;
        if (_character.Stats.IsIncapacitated) return;
        if (_character.RunsToStop?.AbilitySource.Stats is { } maker)
        {
            _targetTracker.SetTarget(maker);
            if (!AbilitySet.IsCasting()) Movement.NavigateTo(maker.Transform.Position);
            return;
        }
        if (_character.Digs is { } load)
        {
            Dig(load);
            return;
        }
        var target = _footwork.Step(ChooseTarget());
        _targetTracker.SetTarget(target);
        Movement.SlipsThrough = target == null;
        if (target != null && BasicAttack is { } attack)
        {
            if (!AbilitySet.IsCasting()) Attack(target, attack);
            Turn(Facing(target.Transform.Position));
        }
        else if (_character.Gathers is var (place, seen))
        {
            Movement.NavigateTo(Gathering.WayRound(seen, Transform.Position, place));
            if (Vector3.Distance(Transform.Position, place) < ArmsLength) Turn(Facing(seen));
        }
        else if (!AbilitySet.IsCasting()) // or whom a card is meant for is out of reach when it strikes
        {
            Movement.NavigateTo(_formationPosition);
            Turn(_formationRotation);
        }
    }

    /// <summary>Whoever falls in the middle of a fight slides out from under the others.</summary>
    private void LieAside()
    {
        _sinceRest += GameTime.Delta;
        if (_rest == null || _sinceRest > BetweenRests) (_rest, _sinceRest) = (Object.Get<StagePlace>()!.FindRest(), 0);
        Transform.Position = Vector3.Lerp(Transform.Position, _rest.Value, 1 - MathF.Exp(-GameTime.Delta * SlideRate));
    }

    /// <summary>Right beside the friend below, however far the hero could strike: the player is to see that help comes.</summary>
    private void Dig(BaseStats load)
    {
        if (load.IsDestroyed || load.IsDead)
        {
            _character.Digs = null;
            return;
        }
        _targetTracker.SetTarget(load);
        Turn(Facing(load.Transform.Position));
        if (Vector3.Distance(Transform.Position, load.Transform.Position) > ArmsLength) Movement.NavigateTo(load.Transform.Position);
        else if (BasicAttack is { } attack && !AbilitySet.IsCasting()) Attack(load, attack);
    }

    private void FindFormationSlot()
    {
        if (_character.OwningParty is not { } party || _partyService.LocalPlayerPartyValue is not { } playerParty) return;
        var slot = party.Formation.GetPartyMemberPosition(playerParty.Ranks, _partyService.PartyTransform, _character);
        (_formationPosition, _formationRotation) = (slot.Position, slot.Rotation);
    }

    /// <summary>
    /// Nobody is better to strike than a foe whose great blow comes unless its shield breaks, and next one that stands open. But the mark
    /// goes first, and a tank looks after his friends.
    /// </summary>
    private BaseStats? ChooseTarget()
    {
        var target = _combatService.FindMarkedOrNearestEnemy(Transform.Position, _priorityTag);
        if (target == null || target.HasEntityTag(_priorityTag)) return target;
        return FindBully() ?? FindBarricadedEnemy() ?? FindOpenEnemy() ?? target;
    }

    /// <summary>The foe that a tank has to draw off whoever is worst off: the nearest, if there are several.</summary>
    private BaseStats? FindBully()
    {
        if (_character.Config.Role != CharacterRole.Tank) return null;
        (float Health, float Distance) worst = (_character.Stats.HealthShare - Concern, float.PositiveInfinity);
        BaseStats? bully = null;
        foreach (var enemy in _combatService.ActiveEnemies)
        {
            if (enemy.IsDead || enemy.Object.Get<EnemyPursueController>() is not { Runs: true, Target: { } victim }) continue;
            var found = (victim.HealthShare, Vector3.DistanceSquared(Transform.Position, enemy.Transform.Position));
            if (found.CompareTo(worst) < 0) (bully, worst) = (enemy, found);
        }
        return bully;
    }

    private BaseStats? FindBarricadedEnemy() =>
        Array.Find(_combatService.ActiveEnemies, static enemy => !enemy.IsDead && !enemy.IsThing && GreatBlows.IsBarricaded(enemy));

    private BaseStats? FindOpenEnemy()
    {
        BaseStats? nearest = null;
        float shortest = (BasicAttack?.MaxRange ?? 0) + WayToOpening;
        foreach (var enemy in _combatService.ActiveEnemies)
        {
            float distance = Vector3.Distance(Transform.Position, enemy.Transform.Position);
            if (distance < shortest && !enemy.IsDead && GreatBlows.FindOpening(enemy) != null) (nearest, shortest) = (enemy, distance);
        }
        return nearest;
    }

    private void Attack(BaseStats target, Ability attack)
    {
        if (attack.IsValidTarget(target) && AbilitySet.TryAbility(attack, target))
        {
            Movement.CancelNavigation();
            return;
        }
        if (_footwork.Leads) return;
        var way = target.Transform.Position - Transform.Position;
        float missing = way.Length() - attack.MaxRange;
        if (missing > 0) Movement.NavigateTo(Transform.Position + way.SafeNormalise() * (missing + MovementWiggleRoom));
        else Movement.CancelNavigation();
    }

    private Quaternion Facing(Vector3 place)
    {
        var way = (place - Transform.Position).WithY(0);
        return way == Vector3.Zero ? Transform.Rotation : Angles.LookRotation(way, Vector3.UnitY);
    }

    private void Turn(Quaternion facing) =>
        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, facing, 1 - MathF.Exp(-GameTime.Delta * _rotationLerpSpeed));
}
