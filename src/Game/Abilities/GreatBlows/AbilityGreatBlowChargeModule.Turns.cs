using Engine.Loop;
using Talvik.Entities;

namespace Talvik.Abilities;

// Great blows take turns: players are asked for one thing at a time.
public sealed partial class AbilityGreatBlowChargeModule
{
    /// <summary>Seconds. Only the greatest blows are wound up for longer.</summary>
    private const float JustBegun = 4;

    /// <summary>
    /// Seconds without a great blow, an opening or a call before a storm begins: nobody takes what is still to be seen of them for a part of it.
    /// </summary>
    private const float Hush = 1;

    /// <summary>
    /// Seconds of a fight after which whoever has its first word says it, and from which on anybody may. By then everybody stands, and players have
    /// seen who is there. It takes up to a second more until they have a hand free.
    /// </summary>
    private const float FirstWordComes = 4, OthersMaySpeak = 6;

    /// <summary>Seconds that it takes at most to say and read what a foe is about to do.</summary>
    private const float LongestWords = 5;

    /// <summary>Foes that are ready later than this are meant to surprise, and never have the first word.</summary>
    private const float Late = 10;

    /// <summary>Seconds until something has come down on heroes, and players have seen that.</summary>
    private const float Falls = 2.5f;

    /// <summary>Whether it is about to begin together with a friend's.</summary>
    private bool _isJoining;

    /// <summary>Whether the fight has seen a great blow, its own or one of a friend that it has waited for.</summary>
    private bool _hasBegun;

    /// <summary>When players last had something else to look at. Only who begins a storm notes it.</summary>
    private double _lastStir;

    /// <summary>Seconds until it is ready for the first time, if a fight could begin with it: nobody is hurt yet.</summary>
    internal float? BeginsAfter => _firstAfter < Late && _belowHealth == 1 && _heroBelowHealth == 1 && !_waitsForNobody && !ComesOnlyWhenCalled
        ? _firstAfter : null;

    /// <summary>The same in the fight that has just begun, where one foe may have the first word.</summary>
    private float FirstInThisFight => _waitsForNobody ? _firstAfter
        : _encounterService.CurrentEncounterValue?.FirstWord is not { } first ? MathF.Max(_firstAfter, InOrder)
        : first.Foe == EnemyConfig.Of(Caster) && first.Answer == GreatBlows.KindOf(BaseAbility) ? FirstWordComes
        : Math.Max(_firstAfter, OthersMaySpeak);

    /// <summary>Where nobody has the first word: none comes too soon, and the quickest still before the others.</summary>
    private float InOrder => float.Lerp(FirstWordComes, OthersMaySpeak, _firstAfter / OthersMaySpeak);

    /// <summary>Whether the latest great blow of the fight, its own or a friend's, began a moment ago.</summary>
    private bool HasJustBegun => _hasBegun && Timer.ProgressSeconds <= JustBegun;

    /// <summary>
    /// Players were just told to strike whoever stands open, or to play a card when they are called. Nobody sets a trap for them meanwhile,
    /// and no storm comes to protect whoever stands open.
    /// </summary>
    private bool WouldBreakWord => BeginsStorm ? GameTime.Seconds < _lastStir + Hush
        : GreatBlows.AnswerTo(BaseAbility) == BlowAnswer.Wait && (GreatBlows.IsAnyOpen(_combatService) || IsRegisterOpen);

    /// <summary>
    /// Players are asked for something else just now, or have yet to strike whom they have stopped. Who has just arrived, or waits for nobody,
    /// would not know. Nor is anybody asked for an answer who is buried.
    /// </summary>
    private bool WouldInterrupt => !_isJoining && !ComesOnlyWhenCalled && GreatBlows.IsAnnounced(BaseAbility)
        && (IsAnythingElseAsked() || IsRegisterOpen || IsAnyHeroCaught()
            || (!IsPromised && GreatBlows.IsWorthStriking(Caster, _combatService, _partyService.LocalPlayerPartyValue))
            || (!IsSecond && GreatBlows.IsHitAwaited(_combatService, _partyService.LocalPlayerPartyValue)));

    private bool IsMuchGoingOn => GreatBlows.IsAnyWoundUp(_combatService) || GreatBlows.FindOpening(Caster) != null || IsRegisterOpen;

    /// <summary>
    /// Whether its owner has just brought something down on heroes, or would do so now while it winds up a great blow. One hard blow can bring a boss
    /// to two new parts of its fight at once, and then players read a word about the other one. It is asked in every frame and uses no memory.
    /// </summary>
    private bool WouldHideFall
    {
        get
        {
            if (!BeginsPart || AbilitySource is not AbilitySet set) return false;
            if (Buries(BaseAbility)) return GreatBlows.WindsUp(Caster);
            foreach (var other in set.Abilities)
                if (GameTime.Seconds - other.BegunAt < Falls && Buries(other)) return true;
            return false;
        }
    }

    /// <summary>Whether any foe calls heroes by name: whoever waits for theirs has no ear for somebody else.</summary>
    private bool IsRegisterOpen => Array.Exists(_combatService.ActiveEnemies, static foe => !foe.IsDead
        && foe.ComponentCache.GetCachedComponent<AbilitySet>()?.Has(static ability =>
            ability.OnCastModules.Exists(static module => module is AbilityRollCallModule { IsOpen: true })) == true);

    /// <summary>A new part of its owner's fight waits for no names: whoever was called is let off.</summary>
    private void ShutRegister()
    {
        if (AbilitySource is not AbilitySet set) return;
        foreach (var call in set.Abilities.SelectMany(static ability => ability.OnCastModules).OfType<AbilityRollCallModule>()) call.Shut();
    }

    private static bool Buries(Ability ability) => ability.OnCastModules.Exists(static module => module is AbilityBuryModule);

    /// <summary>Asked in every frame, so it uses no memory.</summary>
    private bool IsAnyHeroCaught()
    {
        foreach (var hero in _partyService.LocalPlayerPartyValue?.Members ?? [])
            if (hero.Load != null) return true;
        return false;
    }

    /// <summary>Has it come next, before any other great blow of the fight.</summary>
    internal void Call(float after)
    {
        HaveOthersWait(after + _othersWait);
        Timer.StartTimer(after);
        _isCalled = true;
    }

    /// <summary>
    /// Has it begin now, whatever its owner is about to do, if nothing hurts that any further before it was seen. A great blow that is wound up
    /// lands first, but a storm takes the place of those that take turns.
    /// </summary>
    internal void BeginIfAwaited()
    {
        if (!IsAwaited || IsAfterPromise || (IsForetold && Timer.RemainingSeconds > 0) || _combatService.ShowTimeInstance.Ability != null) return;
        if (GreatBlows.FindSoonest(Caster)?.ChargeModule is AbilityGreatBlowChargeModule other
            && (!BeginsStorm || other._waitsForNobody || other._followsShield)) return;
        if (BeginsStorm) (AbilitySource as AbilitySet)?.CancelAbilities(cancelledByDeath: false);
        Caster.ShakeOffDizziness();
        if (Timer.RemainingSeconds > 0) Call(after: 0);
        if (AbilitySource is AbilitySet set && set.IsCastingAutoAttack()) set.CancelAutoAttack(newGlobalCooldown: 0);
        AbilitySource.TryAbility(BaseAbility, BaseAbility.TargetModule.CheckForTarget());
    }

    /// <summary>Its owner is about to say that it comes, and nothing else is to come before.</summary>
    internal void KeepTurn()
    {
        _calledOutUntil = GameTime.Seconds + LongestWords;
        foreach (var other in FindAll())
            if (other is { _waitsForNobody: false, IsOfStorm: false } && other != this && !IsFirstOf(other.BaseAbility))
                other.WaitAtLeast(LongestWords);
    }

    /// <summary>If that is longer than it would, it is announced anew.</summary>
    internal void WaitAtLeast(float seconds)
    {
        if (seconds > Timer.RemainingSeconds)
        {
            TakeBack();
            _isJoining = false;
        }
        Timer.StartTimer(Math.Max(Timer.RemainingSeconds, seconds));
    }

    private void HaveOthersWait(float seconds)
    {
        _isJoining = false;
        foreach (var other in FindAll()) other.WaitFor(this, seconds);
    }

    /// <summary>All great blows of the fight, its own too.</summary>
    private IEnumerable<AbilityGreatBlowChargeModule> FindAll() =>
        _combatService.ActiveEnemies.SelectMany(GreatBlows.Of).Select(static blow => blow.ChargeModule).OfType<AbilityGreatBlowChargeModule>();

    /// <summary>What else waits for nobody still waits for the blows of a storm.</summary>
    private void WaitFor(AbilityGreatBlowChargeModule other, float seconds)
    {
        if (_isCalledByStorm || (_waitsForNobody && !other.IsOfStorm)) return;
        if (IsSecond && _first == other)
        {
            _hasBegun = true;
            return;
        }
        _isJoining = _joinsIn && !other.IsOfStorm && IsOneWith(other)
            && (Timer.IsDone || !HasJustBegun) && GreatBlows.FindOpening(Caster) == null && other.FindPartner() == null
            && LeavesHelp(other, besides: FindAll().Count(static blow => blow._isJoining));
        if (_isJoining) Timer.StartTimer(0);
        else WaitAtLeast(seconds);
        _hasBegun = true;
    }

    /// <summary>What other foes of its owner's kind wind up and ask for by the same word: one answer is enough for all.</summary>
    internal IEnumerable<Ability> FindTwins() => GreatBlows.FindWoundUp(_combatService).Where(other => GreatBlows.AreTwins(BaseAbility, other));

    /// <summary>Whether players see one threat in both, and one press answers both.</summary>
    private bool IsOneWith(AbilityGreatBlowChargeModule other) =>
        GreatBlows.KindOf(other.BaseAbility) == GreatBlows.KindOf(BaseAbility) && other.Caster.Name == Caster.Name;

    /// <summary>Whether a hero would be left for its own blow, if others answer that one and so many more.</summary>
    private bool LeavesHelp(AbilityGreatBlowChargeModule other, int besides) =>
        _partyService.LocalPlayerPartyValue is not { } party || GreatBlows.CountHelp(other.BaseAbility, party) > 1 + besides;

    /// <summary>Asked in every frame, so it uses no memory.</summary>
    private bool IsAnythingElseAsked()
    {
        foreach (var foe in _combatService.ActiveEnemies)
            if (GreatBlows.FindSoonest(foe) is { } other && !GreatBlows.AreTwins(BaseAbility, other)) return true;
        return false;
    }

    /// <summary>Once a storm is due, nothing else begins that takes turns.</summary>
    private void AwaitHush()
    {
        if (IsMuchGoingOn || CardsUnderWay.Exist(_partyService.LocalPlayerPartyValue)) _lastStir = GameTime.Seconds;
        if (!IsReady) return;
        foreach (var other in FindAll())
            if (other is { _waitsForNobody: false, _isCalledByStorm: false }) other.WaitAtLeast(Hush);
    }

    /// <summary>
    /// Its owner was made dizzy. Not when a blow has just been stopped, its own or a friend's: that was well done. What waits for nobody cannot tell,
    /// and is never angry.
    /// </summary>
    private void GetAngry()
    {
        if (_hasBegun && !IsForetold && !HasJustBegun && !_waitsForNobody) Timer.Skip(Math.Max(0, Timer.RemainingSeconds - _angryAfter));
    }
}
