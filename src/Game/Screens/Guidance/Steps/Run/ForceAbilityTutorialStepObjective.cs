using Engine.Content;
using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Screens.Guidance;

/// <summary>
/// Has a hero or foe cast an ability on cue, also one that is not charged. It is over after the attempt, or when the cast has been seen.
/// </summary>
public sealed class ForceAbilityTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    private const string ID = "ForceAbilityTutorialStepObjective";

    /// <summary>The hero who casts.</summary>
    [Authored] private CharacterConfig? _character;

    /// <summary>The foe who casts, if no hero is named.</summary>
    [Authored] private EnemyConfig? _enemy;

    /// <summary>Index in the caster's actions; 0 is the basic attack.</summary>
    [Authored] private int _abilityIndex = -1;

    /// <summary>Is given to the caster and cast instead.</summary>
    [Authored] private Ability? _extraAbility;

    /// <summary>Seconds of game time from the moment in which the caster takes part in a fight to the cast.</summary>
    [Authored(Min = 0)] private float _abilityUsageDelay;

    /// <summary>
    /// Seconds for which the cast is seen before the lesson goes on. If somebody stops it sooner, or is about to, the next one is awaited.
    /// Whatever takes less time has to land.
    /// </summary>
    [Authored(Min = 0)] private float _seenFor;

    /// <summary>The party does not walk on meanwhile.</summary>
    [Authored] private bool _lockPartyPosition;

    /// <summary>A hero's cast aims at the first living foe of this kind.</summary>
    [Authored] private EnemyConfig? _forceEnemyTarget;

    public override void Initialize()
    {
        base.Initialize();
        if ((_abilityIndex == -1 && _extraAbility == null) || (_character == null && _enemy == null))
        {
            Complete();
            return;
        }
        if (_lockPartyPosition)
        {
            PartyService.TogglePositionLock(ID, true);
            Keep(Disposable.Create(() => PartyService.TogglePositionLock(ID, false)));
        }
        var casters = _character != null
            ? PartyService.ObservePlayerPartyMembers.Select(members => Array.Find(members, member => member.Config == _character)?.Stats)
            : CombatService.ObserveActiveEnemies.Select(enemies => Array.Find(enemies, enemy => enemy.Id == _enemy!.Id && !enemy.IsDead));
        Watch(casters.DistinctUntilChanged(), (caster, group) => // or the wait would begin anew with each of its friends that falls
        {
            if (caster != null)
            {
                var gone = new CancellationDisposable();
                group.Add(gone);
                Perform(caster, gone.Token).Detach();
            }
            else if (_enemy != null && CombatService.AllEnemies.Any(foe => foe.Id == _enemy.Id && foe.IsDead))
                Complete(); // it fell too soon
        });
        // Whoever has not come until a fight is over never will, and the lessons after this one would wait for ever.
        if (_enemy != null)
            Keep(CombatService.AnyEnemiesAlive.Pairwise().Where(any => any is (true, false) && !CombatService.AreMoreComing)
                .Subscribe(_ => Complete()));
    }

    /// <summary>
    /// Whoever is dizzy or casts something else finishes that first, or the lesson would speak of a blow that never fell.
    /// </summary>
    private static bool IsBusy(BaseStats caster) =>
        !caster.IsDead && (caster.IsIncapacitated || caster.ComponentCache.GetCachedComponent<AbilitySet>()?.IsCasting() == true);

    private async Task Perform(BaseStats caster, CancellationToken gone)
    {
        var target = _character != null ? FindEnemy(_forceEnemyTarget) : null;
        await Wait.Seconds(_abilityUsageDelay, gone);
        Ability? cast;
        do
        {
            await Wait.Until(() => !IsBusy(caster), gone);
            cast = CastAbility(caster, target);
        }
        while (cast != null && _seenFor > 0 && !await IsSeen(cast, caster, gone));
        Complete();
    }

    private async Task<bool> IsSeen(Ability cast, BaseStats caster, CancellationToken gone)
    {
        do await Wait.NextFrame(gone);
        while (cast.State.Phase == AbilityPhase.Casting && (cast.CastTime - cast.RemainingCharge < _seenFor
            || GreatBlows.IsAnswered(cast, PartyService.LocalPlayerPartyValue?.Members ?? [])));
        return cast.State.Phase == AbilityPhase.Casting
            || (cast.CastTime <= _seenFor && cast.State.Phase != AbilityPhase.Idle && !cast.WasCalledOff);
    }

    private Ability? CastAbility(BaseStats caster, BaseStats? forceTarget)
    {
        if (caster.ComponentCache.GetCachedComponent<AbilitySet>() is not { } set) return null;
        var ability = _extraAbility != null ? set.AddAbility(_extraAbility) : set.ActionList.ElementAtOrDefault(_abilityIndex);
        if (ability == null) return null;
        ability.Recharge();
        set.TryAbility(ability, forceTarget ?? ability.TargetModule.CheckForTarget());
        return ability;
    }
}
