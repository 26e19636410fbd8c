using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Conditions;

/// <summary>
/// Holds as a great blow begins that asks for this: once it has been seen, and before anybody can have answered it. Whatever
/// comes at another time, or beside another one, waits for the next, and so does whatever belongs to a great boss's storm: that is a lesson of its own.
/// </summary>
public sealed class GreatBlowCondition : GameCondition
{
    /// <summary>Seconds of its clock within which somebody may speak of it, and that must be left afterwards.</summary>
    private const float From = 0.25f, Until = 0.8f, Left = 1;

    /// <summary>What has to be done about it.</summary>
    [Authored] private BlowAnswer _use;

    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party) = (Service<CombatService>(), Service<IPartyService>());
        return GreatBlows.ObservePhases(combat, GreatBlows.Of)
            .Select(_ => GreatBlows.IsAnyWoundUp(combat)).DistinctUntilChanged()
            .Select(isWoundUp => isWoundUp ? Observable.EveryUpdate().Select(_ => IsAsked()) : Observable.Return(false)).Switch()
            .DistinctUntilChanged();

        bool IsAsked() => MayBreakIn() && party.LocalPlayerPartyValue is { } heroes
            && GreatBlows.FindWoundUp(combat).ToArray() is [var blow] && !Storm.Has(blow) && HasJustBegun(blow) && Asks(blow, heroes.Members);
    }

    private static bool HasJustBegun(Ability blow) => blow.RemainingCharge >= Left && blow.CastTime - blow.RemainingCharge is >= From and <= Until;

    private bool Asks(Ability blow, Character[] heroes)
    {
        if (GreatBlows.CallOf(blow) != _use || GreatBlows.IsAnswered(blow, heroes) || GreatBlows.IsWasted(blow)) return false;
        return _use != BlowAnswer.Wait // its sign says so, whoever is ready
            || Array.Exists(heroes, hero => !hero.Stats.IsIncapacitated && hero.AbilitySet.Card is { } card && card.CanCast(target: null)
                && GreatBlows.FindUse(card, blow, later: Left) == _use);
    }
}
