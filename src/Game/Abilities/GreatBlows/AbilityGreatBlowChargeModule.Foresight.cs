using Engine.Loop;

namespace Talvik.Abilities;

// Some seconds before it begins its maker shows what it will ask for. Until then it waits for somebody who could answer; from then on only for
// those who have spent their card on what that said itself. Whoever was asked to keep it, and did not, bears the blow.
public sealed partial class AbilityGreatBlowChargeModule
{
    /// <summary>Seconds from the announcement until it begins. Few cards that are spent within them are back in time.</summary>
    private const float Ahead = 3.5f;

    /// <summary>Seconds that players need to see that another one comes than they were told.</summary>
    private const float Rereads = 2.3f;

    /// <summary>Seconds for which its maker may be kept from it before others have their turn.</summary>
    private const float Patience = 6;

    /// <summary>Seconds between two that would come at once.</summary>
    private const float AtOnce = 0.1f;

    /// <summary>
    /// Seconds without anything to answer or to strike after which whoever is next begins to announce it, and after which it comes, if players have
    /// time to read that.
    /// </summary>
    private const float Lull = 1.5f, LongestLull = 3.5f;

    /// <summary>Seconds within which an announced blow begins that a new part of the fight waits for.</summary>
    private const float Hastens = 1.5f;

    /// <summary>When players last had either, or will have made something of the time that they have earned.</summary>
    private double _lastAsked;

    /// <summary>Seconds of the game's clock; none if it was not announced since it last began.</summary>
    private double? _foretoldUntil;

    /// <summary>Until when its maker's words for it hold, unless it begins before.</summary>
    private double _calledOutUntil;

    /// <summary>Whether players see that it comes next.</summary>
    internal bool IsForetold => GameTime.Seconds < _foretoldUntil;

    /// <summary>
    /// Whether players are to know of it before it begins. Not in the run in which they learn to answer at all, nor where others help out for a
    /// missing role: there it waits for whoever could answer.
    /// </summary>
    private bool IsToBeForetold => !ComesOnlyWhenCalled && !_waitsForNobody && !_isJoining && !_dungeonService.IsToldByStory
        && GreatBlows.IsAnnounced(BaseAbility) && GreatBlows.AnswerTo(BaseAbility) != BlowAnswer.Wait && !GreatBlows.IsLeftToOthers(BaseAbility)
        && !IsTwinAsked;

    /// <summary>Players see one threat in both, and know of that.</summary>
    private bool IsTwinAsked => GreatBlows.FindNext(_combatService) is { } other && GreatBlows.AreTwins(BaseAbility, other);

    /// <summary>What was announced comes next. Only what waits for nobody does not know.</summary>
    private bool WouldForestall => !_waitsForNobody && (!ComesOnlyWhenCalled || _followsShield) && !_isJoining
        && GreatBlows.FindForetold(_combatService) is { } next && next != BaseAbility && !IsFirstOf(next);

    /// <summary>
    /// Not what somebody has charged at once, nor again and again what something keeps from coming. Nor before the fight: who has its first word is
    /// settled when it begins.
    /// </summary>
    private void Foretell()
    {
        if (IsAnythingToDo) _lastAsked = Math.Max(_lastAsked, GameTime.Seconds);
        float lull = _hasBegun ? (float)(GameTime.Seconds - _lastAsked) : 0, early = lull > Lull ? Hurry : 0;
        if (lull > Lull && IsTrapInTurn()) Timer.StartTimer(MathF.Min(Timer.RemainingSeconds, MathF.Max(0, LongestLull - lull)));
        bool mayWait = lull + Timer.RemainingSeconds < LongestLull; // or else it takes longer once it has begun
        if (!IsItsTime || IsPointless || (Caster.IsHeld && !KeepsWord())
            || (IsForetold && mayWait && FindOwedTime() > Timer.RemainingSeconds + BaseAbility.CastTime)) Withdraw();
        float ahead = _hasBegun ? Math.Clamp(LongestLull - lull, Rereads, Ahead)
            : MathF.Max(Timer.RemainingSeconds, Rereads); // at first all cards are ready
        if (_foretoldUntil != null || double.IsNegativeInfinity(_due) || Timer.RemainingSeconds > Ahead + early || !IsItsTime || !IsToBeForetold
            || IsAwaited || Caster.IsHeld || IsInStorm || IsRegisterOpen || IsThingInTurn || !_encounterService.InEvent
            || GreatBlows.IsAnyWoundUp(_combatService) || GreatBlows.FindForetold(_combatService) != null
            || _partyService.LocalPlayerPartyValue is not { } party || GivesWay()) return;
        _foretoldUntil = GameTime.Seconds + ahead + Patience;
        if (!GreatBlows.IsAnyReady(BaseAbility, party.Members, within: ahead)) // for the word by which it is announced
        {
            TakeBack();
            return;
        }
        Timer.StartTimer(ahead);
        FindSecond();
    }

    /// <summary>
    /// Whether this only asks players to wait, and is next. Nobody announces that, so nothing else would have it come sooner, nor anybody after it.
    /// </summary>
    private bool IsTrapInTurn() => GreatBlows.AnswerTo(BaseAbility) == BlowAnswer.Wait && !_waitsForNobody && !ComesOnlyWhenCalled && IsItsTime
        && !_dungeonService.IsToldByStory && !_combatService.IsAnySheltered && !IsThingInTurn && Timer.RemainingSeconds < Ahead + Hurry
        && GreatBlows.FindForetold(_combatService) == null
        && !FindAll().Any(other => other.IsItsTime && other.Timer.RemainingSeconds < Timer.RemainingSeconds);

    /// <summary>
    /// Whether its owner has announced another one, for which players keep a card, or has told them to wait. A new part of the fight comes after
    /// that, while a storm takes the place of everything.
    /// </summary>
    internal bool IsAfterPromise => _waitsForNobody && !BeginsStorm
        && ((Caster.IsHeld && GreatBlows.FindForetold(Caster) is { } promised && promised != BaseAbility)
            || AbilitySource.Has(static ability => ability.ChargeModule is AbilityGreatBlowChargeModule { IsCalledOut: true }));

    /// <summary>Whether its maker has just said that players are to wait.</summary>
    private bool IsCalledOut => GameTime.Seconds < _calledOutUntil && !_waitsForNobody && GreatBlows.AnswerTo(BaseAbility) == BlowAnswer.Wait;

    /// <summary>
    /// Nothing hurts its owner before a new part of the fight. Whether this was announced all the same: it comes at once then, or at its time
    /// if it is that part.
    /// </summary>
    private bool KeepsWord()
    {
        if (!IsForetold || !AbilitySource.Has(static ability =>
            ability.ChargeModule is AbilityGreatBlowChargeModule { IsAwaited: true, BeginsStorm: false })) return false;
        if (_waitsForNobody || Timer.RemainingSeconds <= 0) return true;
        Timer.StartTimer(0);
        _foretoldUntil = GameTime.Seconds + Hastens;
        return true;
    }

    private bool IsThingInTurn => _combatService.ThingInTurn is { IsDead: false, IsDestroyed: false } thing
        && GreatBlows.MomentOf(thing) is { } moment && !double.IsFinite(moment.BegunAt);

    private bool IsAnythingToDo => GreatBlows.IsAnyWoundUp(_combatService) || IsRegisterOpen
        || GreatBlows.IsAnyWorthStriking(_combatService, _partyService.LocalPlayerPartyValue);

    /// <summary>
    /// What waits for nobody may be due while cards promise something else. They say at once what comes instead, and players have time to read it.
    /// </summary>
    private void TakePlaceOfForetold()
    {
        if (!_waitsForNobody || BeginsStorm || Caster.IsHeld || !IsReady || IsForetold || !GreatBlows.IsAnnounced(BaseAbility)
            || GreatBlows.FindForetold(_combatService) == null) return;
        foreach (var other in FindAll())
        {
            if (!other.IsForetold) continue;
            other.TakeBack();
            other.WaitAtLeast(Ahead);
        }
        Timer.StartTimer(Rereads);
        _foretoldUntil = GameTime.Seconds + Rereads + Patience;
    }

    /// <summary>
    /// Whether something else comes first, also of those that would come at once: what nobody announces, or it would never have its turn, and whom it
    /// can join.
    /// </summary>
    private bool GivesWay()
    {
        if (Timer.RemainingSeconds > Ahead && _combatService.ActiveEnemies.SelectMany(GreatBlows.TurnsOf).Any(IsSilentBefore)) return true;
        foreach (var other in FindAll())
        {
            if (other is { _waitsForNobody: true, IsReady: true } || (Timer.RemainingSeconds > Ahead && other.MayHurryBefore(this))) return true;
            if (other is { _waitsForNobody: false, ComesOnlyWhenCalled: false, IsItsTime: true }
                && (!other.IsToBeForetold || (_joinsIn && !other._joinsIn && IsOneWith(other)))
                && other.Timer.RemainingSeconds < Timer.RemainingSeconds + AtOnce) return true;
        }
        return false;
    }

    /// <summary>Whether that one, which nobody announces, has its turn sooner: it would never come if others hurried.</summary>
    private bool IsSilentBefore(AbilityGreatBlowChargeModule other) => !GreatBlows.IsAnnounced(other.BaseAbility)
        && other is { ComesOnlyWhenCalled: false, IsItsTime: true } && other.Timer.RemainingSeconds < Timer.RemainingSeconds;

    private bool MayHurryBefore(AbilityGreatBlowChargeModule other) => IsToBeForetold && IsItsTime
        && Timer.RemainingSeconds < other.Timer.RemainingSeconds - AtOnce;

    /// <summary>Its maker keeps to the time that was announced, whatever plain blow they are at.</summary>
    private void FreeHands()
    {
        if (AbilitySource is not AbilitySet set) return;
        if (set.IsCastingAutoAttack()) set.CancelAutoAttack(newGlobalCooldown: 0);
        else set.ClearGlobalCooldown();
    }

    /// <summary>Its maker has just lost their shield. Until then players had eyes for that alone, so they see only now what follows.</summary>
    private void Follow()
    {
        Call(Rereads);
        _foretoldUntil = GameTime.Seconds + Rereads + Patience;
    }

    private void TakeBack() => _foretoldUntil = null;

    /// <summary>It does not come after all. Whatever was to follow it leaves time to read that.</summary>
    private void Withdraw()
    {
        if (IsForetold)
            foreach (var other in FindAll())
                if (IsFirstOf(other.BaseAbility)) other.Timer.StartTimer(MathF.Max(other.Timer.RemainingSeconds, Rereads));
        TakeBack();
    }

    /// <summary>What is called by its maker's storm or last stand finds all cards ready.</summary>
    private float FindOwedTime() =>
        IsOfStorm || _isLast ? 0 : GreatBlows.FindOwedTime(BaseAbility, _partyService.LocalPlayerPartyValue, isDue: IsAwaited || IsPromised);
}
