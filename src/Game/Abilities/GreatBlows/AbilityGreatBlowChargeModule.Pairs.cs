using Talvik.Entities;

namespace Talvik.Abilities;

// The best moments of a fight ask for two things in a row. Both are announced together, but players read one word at a time: the second begins as
// soon as the first is over. Whoever has kept a card for each, and the mana, answers both. Whoever has spent one chooses what to bear.
public sealed partial class AbilityGreatBlowChargeModule
{
    /// <summary>Seconds from the end of the first to the second: players see what has become of that.</summary>
    private const float Beat = 0.4f;

    /// <summary>Seconds by which its maker may have its next turn sooner for that, or because nothing else happens.</summary>
    private const float Hurry = 10;

    /// <summary>Seconds for which others wait at most before a pair: small fights are soon over.</summary>
    private const float PairComes = 5;

    /// <summary>Seconds within which both begin, if nothing keeps the second one's maker.</summary>
    private const float Together = 9;

    /// <summary>The one with which it was announced, and which comes first.</summary>
    private AbilityGreatBlowChargeModule? _first;

    public override float LongerBy => MathF.Max(0, FindOwedTime() - BaseAbility.CastTime);

    private bool IsSecond => IsForetold && _first != null;

    private bool WaitsForFirst => IsSecond && _first is { Caster.IsDead: false }
        && (_first.IsForetold || _first.BaseAbility.Phase == AbilityPhase.Casting);

    /// <summary>Whether two of those who still stand can ask for different things.</summary>
    private bool IsPairDue => _combatService.IsPairDue
        && FindAll().Where(static other => other.IsToBeForetold).Select(static other => GreatBlows.CallOf(other.BaseAbility)).Distinct().Count() > 1;

    /// <summary>Whether this was just stopped, and so was the other one of the pair before it.</summary>
    internal bool HasEndedPair => _first is { BaseAbility.WasCalledOff: true } && FindPartner() == _first;

    private void FindSecond()
    {
        _first = null;
        foreach (var other in FindAll())
            if (other._first == this) other._first = null; // from an earlier turn
        if (_combatService.IsPairDue)
            FindAll().Where(other => other.MayFollow(this)).MinBy(static other => other.Timer.RemainingSeconds)?.Follow(this);
    }

    /// <summary>
    /// Somebody must be able to answer it too, if they keep their card or have it back by then. Whoever leads the fight never comes second: only the
    /// first one speaks, and players would see the greater ring without a word.
    /// </summary>
    private bool MayFollow(AbilityGreatBlowChargeModule first) =>
        Caster != first.Caster && !Caster.IsDead && EnemyConfig.Of(Caster)?.LeadsFight != true
        && BaseAbility.Phase is not (AbilityPhase.Casting or AbilityPhase.InProgress)
        && GreatBlows.CallOf(BaseAbility) != GreatBlows.CallOf(first.BaseAbility)
        && IsToBeForetold && IsItsTime && !IsAwaited && !IsInStorm && Timer.RemainingSeconds < Ahead + Hurry
        && _partyService.LocalPlayerPartyValue is { } party
        && GreatBlows.IsAnyReady(BaseAbility, party.Members, within: Ahead + first.BaseAbility.CastTime);

    private void Follow(AbilityGreatBlowChargeModule first)
    {
        Timer.StartTimer(first.Timer.RemainingSeconds + Beat);
        (_first, _foretoldUntil) = (first, first._foretoldUntil + first.BaseAbility.CastTime);
    }

    /// <summary>This is over, and whatever was announced with it begins.</summary>
    private void MakeWayForSecond()
    {
        foreach (var other in FindAll())
            if (IsFirstOf(other.BaseAbility)) other.Timer.StartTimer(Beat);
    }

    /// <summary>
    /// A great trick ends this. Players have kept it for both, so the second one does not come either, and both makers stand wide open.
    /// </summary>
    internal void EndWithSecond()
    {
        if (FindAll().FirstOrDefault(other => other._first == this && other.BaseAbility.BegunAt < BaseAbility.BegunAt) is not { } second) return;
        second.TakeBack();
        second.Timer.StartTimer(second._recastTime);
        second.OpenWide();
        WasStoppedLate = WasOneOfAll = true;
    }

    /// <summary>Whether that blow comes as the second one after this.</summary>
    private bool IsFirstOf(Ability blow) => blow.ChargeModule is AbilityGreatBlowChargeModule { IsSecond: true } other && other._first == this;

    /// <summary>The other one of the pair in which it comes, or has just come.</summary>
    internal AbilityGreatBlowChargeModule? FindPartner()
    {
        foreach (var other in FindAll())
            if ((other._first == this || other == _first)
                && (other.IsForetold || Math.Abs(other.BaseAbility.BegunAt - BaseAbility.BegunAt) < Together)) return other;
        return null;
    }

    /// <summary>Whoever has answered both finds both wide open.</summary>
    private void OpenPair()
    {
        if (!HasEndedPair || FindPartner() is not { } partner) return;
        WasStoppedLate = partner.WasStoppedLate = true;
        partner.OpenWide();
    }

    private void OpenWide()
    {
        if (Caster is { IsDead: false, IsThing: false }) StandOpen(isWide: true);
    }
}
