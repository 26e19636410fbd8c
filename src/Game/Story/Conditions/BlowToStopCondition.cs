using Engine.Content;
using Engine.Rendering;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;

namespace Talvik.Conditions;

/// <summary>Holds while a foe winds up a great blow that this hero stands near enough to stop, whether their ability is charged or not.</summary>
public sealed class BlowToStopCondition : GameCondition
{
    /// <summary>Seconds for which players have had to see the sign, and that the hero needs.</summary>
    private const float Seen = 0.5f, Needed = 1.1f;

    [Authored(Required = true)] private CharacterConfig _hero = null!;

    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        return Observable.EveryUpdate().Select(_ => combat.ActiveEnemies.Length > 0 && FindAbility(party) is { } ability
            && GreatBlows.FindWoundUp(combat).Any(blow => IsToBeSeen(blow) && ability.IsValidTarget(blow.AbilitySource.Stats))).DistinctUntilChanged();
    }

    /// <summary>A wider ring fills the room, and nobody sees that it is one.</summary>
    private static bool IsToBeSeen(Ability blow) =>
        blow.ShapeSecondarySize <= GroundSign.Widest && blow.RemainingCharge >= Needed && blow.CastTime - blow.RemainingCharge >= Seen;

    /// <summary>None while the hero could not use it, or has something better on their card.</summary>
    private Ability? FindAbility(IPartyService party) =>
        party.LocalPlayerPartyValue?.Members.FirstOrDefault(member => member.Config == _hero) is { Runs: true, Stats.IsIncapacitated: false } hero
        && hero.AbilitySet.ActionList is [_, { IsAffordable: true, State.Phase: AbilityPhase.Idle or AbilityPhase.Cooldown } ability, ..]
        && !hero.AbilitySet.Abilities.Exists(static other => other.ChargeModule is AbilitySuperchargeModule { IsDone: true }) ? ability : null;
}
