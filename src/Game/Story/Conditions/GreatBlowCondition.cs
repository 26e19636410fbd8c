using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Tutorials;

namespace Talvik.Conditions;

/// <summary>
/// Holds while a great blow asks for this, or nothing can stop any that is wound up, and has been seen for a moment. Not during a lesson,
/// which it would throw out.
/// </summary>
public sealed class GreatBlowCondition : GameCondition
{
    /// <summary>Seconds for which a blow is seen before anybody speaks of it, and that are left to answer it afterwards.</summary>
    private const float SeenFor = 0.4f, Left = 1;

    /// <summary>What a card that is ready does about it. Left out, there is no such card, nor will there be in time.</summary>
    [Authored] private BlowAnswer? _use;

    /// <summary>Only if that card may also wait for the last part of the clock, and no other blow comes meanwhile.</summary>
    [Authored] private bool _invitesToWait;

    public override Observable<bool> ObserveConditionsMet()
    {
        var (combat, party, lessons) = (Service<CombatService>(), Service<IPartyService>(), Service<FtueService>());
        return GreatBlows.ObservePhases(combat, GreatBlows.Of)
            .Select(_ => GreatBlows.IsAnyWoundUp(combat)).DistinctUntilChanged()
            .Select(isWoundUp => isWoundUp ? Observable.EveryUpdate().Select(_ => IsAsked()) : Observable.Return(false)).Switch()
            .DistinctUntilChanged();

        bool IsAsked() => lessons.ActiveTutorial == null && party.LocalPlayerPartyValue is { } heroes
            && GreatBlows.FindWoundUp(combat).Any(blow => Asks(blow, heroes));
    }

    private bool Asks(Ability blow, Party party)
    {
        if (blow.RemainingCharge < Left || blow.CastTime - blow.RemainingCharge < SeenFor) return false;
        if (_invitesToWait && GreatBlows.FindWoundUp(Service<CombatService>()).Count() > 1) return false;
        if (_use == null) // and while nobody has fallen yet: advice for the next time is no comfort
            return !Array.Exists(party.Members, static hero => hero.Stats.IsDead)
                && GreatBlows.FindWoundUp(Service<CombatService>()).All(each => GreatBlows.IsHopeless(each, party.Members));
        if (_use == BlowAnswer.Strike && !GreatBlows.LeavesTimeToHit(blow, party.Members)) return false; // it would be over before anybody has pressed one
        return !GreatBlows.IsAnswered(blow, party.Members) && party.Members.Any(hero => !hero.Stats.IsIncapacitated
            && hero.AbilitySet.Card is { } card && card.CanCast(target: null) && GreatBlows.FindUse(card, blow, later: Left) == _use
            && (!_invitesToWait || GreatBlows.InvitesToWait(blow, card)));
    }
}
