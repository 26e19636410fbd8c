using Talvik.Entities;

namespace Talvik.Abilities;

// The best moments of a fight ask for two things at once. Both are announced, and one lands sooner than the other: whoever has kept a card for each,
// and the mana, answers both in their order. Whoever has spent one chooses what to bear.
public sealed partial class AbilityGreatBlowChargeModule
{
    /// <summary>Seconds between the moments in which the two land. So much longer the second clock runs.</summary>
    private const float Apart = 2.6f;

    /// <summary>
    /// Seconds by which the second sign comes later: players see two, and hear them. It is more if the fight begins with the first one.
    /// </summary>
    private const float Beat = 0.4f;

    /// <summary>Seconds by which its maker may have its next turn sooner for that, or because nothing else happens.</summary>
    private const float Hurry = 10;

    /// <summary>Seconds for which others wait at most before a pair: small fights are soon over.</summary>
    private const float PairComes = 5;

    /// <summary>Seconds within which both begin, if nothing keeps the second one's maker.</summary>
    private const float Together = 2;

    /// <summary>The one with which it was announced, and which comes first.</summary>
    private AbilityGreatBlowChargeModule? _first;

    public override float LongerBy => MathF.Max(0, MathF.Max(FindOwedTime(),
        IsSecond && _first!.BaseAbility is { Phase: AbilityPhase.Casting } first ? first.RemainingCharge + Apart : 0) - BaseAbility.CastTime);

    private bool IsSecond => IsForetold && _first != null;

    /// <summary>Whether the other one is still to be answered. Whoever has done so at once gets the hit that they have earned.</summary>
    private bool IsBesideFirst => IsSecond && _first!.BaseAbility.Phase == AbilityPhase.Casting;

    private bool WaitsForFirst => IsSecond && _first is { IsForetold: true, Caster.IsDead: false };

    /// <summary>Whether two of those who still stand can ask for different things.</summary>
    private bool IsPairDue => _combatService.IsPairDue
        && FindAll().Where(static other => other.IsToBeForetold).Select(static other => GreatBlows.CallOf(other.BaseAbility)).Distinct().Count() > 1;

    /// <summary>Whether this was just stopped, and so was the other one of the pair before it.</summary>
    internal bool HasEndedPair => FindPartner() is { BaseAbility: { Phase: not AbilityPhase.Casting, WasCalledOff: true } };

    private void FindSecond()
    {
        _first = null;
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
        && _partyService.LocalPlayerPartyValue is { } party && GreatBlows.IsAnyReady(BaseAbility, party.Members, within: Ahead + Apart);

    private void Follow(AbilityGreatBlowChargeModule first)
    {
        Timer.StartTimer(first.Timer.RemainingSeconds + Beat);
        (_first, _foretoldUntil) = (first, first._foretoldUntil + Beat);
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
        if (!partner.Caster.IsDead && !partner.Caster.IsThing) partner.StandOpen(isWide: true);
    }
}
