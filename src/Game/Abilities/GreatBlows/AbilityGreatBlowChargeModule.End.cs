using Engine.Loop;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// What becomes of whoever has made a great blow, once it is over.
public sealed partial class AbilityGreatBlowChargeModule
{
    /// <summary>
    /// Seconds for which its owner can do nothing once it is stopped, however short the cause was. On the way to its next blow it only reels.
    /// </summary>
    private const float Staggers = 2.2f, StaggersOnTheWay = 0.8f;

    /// <summary>
    /// Seconds from a stopped great blow to its owner's next one: by then another card is likely ready. Great bosses leave no time to be bored, less
    /// and less of it until their storm, and only that comes before.
    /// </summary>
    private const float Recovers = 5.5f, GreatBossRecovers = 4.2f, GreatBossRecoversLast = 3.4f;

    /// <summary>
    /// Seconds for which nobody asks for anything once players have met a word well: time for a plan of their own, as the next one finds it. Great
    /// bosses leave ever less.
    /// </summary>
    private const float LeavesFree = 6, GreatBossLeavesFree = 5, GreatBossLeavesFreeLast = 3.8f;

    /// <summary>Seconds from the moment in which cards can go for whoever stands open until players have read that.</summary>
    private const float ToldToHit = 0.7f;

    /// <summary>When its owner began to stand open because of this, and until when there is always mana for the hit.</summary>
    private double _openSince = double.NegativeInfinity, _paidUntil;

    /// <summary>Whether the player has stopped the latest one in the last part of its clock, or was as good: both of a pair were answered.</summary>
    public bool WasStoppedLate { get; internal set; }

    /// <summary>Whether cards strike its owner twice as hard while it stands open. Only players who have earned that with it get it.</summary>
    internal bool LeavesWideOpen { get; private set; }

    /// <summary>Whether its owner stands open because it was stopped, and no card that was pressed since has struck it.</summary>
    internal bool OwesHit { get; private set; }

    /// <summary>Whether a great trick has just ended it together with whatever else was asked.</summary>
    internal bool WasOneOfAll { get; set; }

    /// <summary>Whether that was the trick of somebody who heals nobody.</summary>
    internal bool WasForced { get; set; }

    /// <summary>
    /// Whether it pays to choose the moment in which it is ended: in their first run players learn to stop it at all, and not everybody stands open
    /// after that.
    /// </summary>
    internal bool PaysAtAll => !_dungeonService.IsToldByStory && !IsOfStorm && !_isLast && !Caster.IsThing
        && !GreatBlows.IsHelper(Caster, _combatService) && GreatBlows.FindFollower(BaseAbility) == null;

    /// <summary>What players were asked for when the latest one landed. Whose word it is may change as soon as somebody falls to it.</summary>
    internal BlowAnswer? Missed { get; private set; }

    /// <summary>Whether only mana was missing for that.</summary>
    internal bool WasTooDear { get; private set; }

    /// <summary>
    /// Whether its owner stands open only because it is as good as beaten. Players who had stopped nobody wondered what they were paid for.
    /// </summary>
    internal bool IsWornOut { get; private set; }

    /// <summary>Its owner is out of breath, stands open, and does nothing great until that is over.</summary>
    internal void Tire(bool isWornOut)
    {
        StandOpen(isWide: false);
        (OwesHit, IsWornOut) = (false, isWornOut);
        Recover();
    }

    /// <summary>Whether its owner stood open at that moment because of this.</summary>
    internal bool HadLeftOpen(double time) => time >= _openSince && time < _openSince + _offGuard.Duration;

    /// <summary>
    /// In its storm and its last stand, or with something left behind its shield, a foe only reels. It stands open when all that is over: nobody is
    /// told to hit hard what still has something to show.
    /// </summary>
    private void EndStopped()
    {
        MakeWayForSecond();
        if (GreatBlows.IsPlayersMerit(BaseAbility, _partyService.LocalPlayerPartyValue))
        {
            if (IsOfStorm && GreatBlows.CallOf(BaseAbility) == BlowAnswer.Either && !GreatBlows.WasHealedByChoice(BaseAbility))
                _partyService.LocalPlayerPartyValue!.ShieldAll(GreatBlows.Guards);
            GreatBlows.BringMana(BaseAbility, _partyService.LocalPlayerPartyValue); // whoever answers well can do so once more
            foreach (var twin in FindTwins()) GreatBlows.Drop(twin);
            OpenPair();
            if (!ComesOnlyWhenCalled) LeaveFree();
            if (!IsOfStorm && !_isLast)
                GreatBlows.BiteBoss(_combatService, GreatBlows.FindAnswer(BaseAbility, _partyService.LocalPlayerPartyValue));
        }
        if (Caster.IsDead || Caster.IsThing) return;
        var follower = GreatBlows.FindFollower(BaseAbility);
        bool goesOn = follower != null || _isLast || _isCalledByStorm, wasHealed = GreatBlows.WasHealedByChoice(BaseAbility);
        Caster.ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, (goesOn && !EndsStorm) || wasHealed ? StaggersOnTheWay : Staggers);
        follower?.Follow();
        if (goesOn) return;
        if (!wasHealed && !GreatBlows.WasOnlyJustStopped(BaseAbility) && !GreatBlows.IsHelper(Caster, _combatService)) StandOpen(WasStoppedLate);
        Recover();
    }

    /// <summary>What was announced together with this comes all the same, and so does what waits for nobody.</summary>
    private void LeaveFree()
    {
        float seconds = Caster.LeftToCards > 0 ? float.Lerp(GreatBossLeavesFreeLast, GreatBossLeavesFree, Caster.HealthShare) : LeavesFree;
        foreach (var other in FindAll())
        {
            if (other is not { _waitsForNobody: false, ComesOnlyWhenCalled: false, IsPromised: false } || IsFirstOf(other.BaseAbility)) continue;
            other.WaitAtLeast(seconds);
            other._lastAsked = GameTime.Seconds + seconds - LongestLull;
        }
    }

    private void EndLanded()
    {
        MakeWayForSecond();
        (WasStoppedLate, Missed) = (false, GreatBlows.CallOf(BaseAbility)); // whoever was pressed for it came to nothing
        WasTooDear = _partyService.LocalPlayerPartyValue is { } party && GreatBlows.IsTooDear(BaseAbility, party.Members);
        if (_leavesOpen) StandOpen(isWide: false);
    }

    private void StandOpen(bool isWide)
    {
        (_openSince, LeavesWideOpen, OwesHit, IsWornOut) = (GameTime.Seconds, isWide, true, false);
        _paidUntil = GameTime.Seconds + ToldToHit;
        Caster.StatusEffects?.AddStatusEffect(_offGuard, this);
        PayForHit();
    }

    /// <summary>While another great blow is on its way cards go for that, and nobody is told to strike.</summary>
    private void PayForHit()
    {
        if (GameTime.Seconds > _paidUntil || _partyService.LocalPlayerPartyValue is not { } party) return;
        if (GreatBlows.IsAnyWoundUp(_combatService)) _paidUntil = GameTime.Seconds + ToldToHit;
        else GreatBlows.PayForHit(Caster, _combatService, party, _openSince);
    }

    /// <summary>A card has struck its owner. That is enough if it asks for strikes.</summary>
    private void OnStruck(HealthChangedSource hit)
    {
        if (hit.HitsOpening && hit.Ability?.BegunAt > _openSince) OwesHit = false;
        if (BaseAbility.Phase != AbilityPhase.Casting || hit.Maker?.Object.Get<Character>() is not { } hero || !GreatBlows.EndsByStrikes(BaseAbility)
            || !GreatBlows.IsMeantFor(hero, BaseAbility)) return;
        GreatBlows.Drop(BaseAbility);
    }

    private void Recover()
    {
        float recovers = Caster.LeftToCards > 0 ? float.Lerp(GreatBossRecoversLast, GreatBossRecovers, Caster.HealthShare) : Recovers;
        foreach (var blow in GreatBlows.Of(Caster))
            if (blow.ChargeModule is AbilityGreatBlowChargeModule { IsOfStorm: false, IsAwaited: false, IsPromised: false } other)
                other.WaitAtLeast(recovers);
    }
}
