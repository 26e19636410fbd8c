using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// Recharges a great blow. Foes take turns with them, and the first one comes when heroes have had time to get ready, so that each can be
/// answered. Whoever stops one finds its owner open for some seconds, unless it knew the trick; whoever makes them dizzy without need only makes them angry.
/// </summary>
public sealed class AbilityGreatBlowChargeModule : AbilityTimedChargeModule
{
    /// <summary>Seconds. Only the greatest blows are wound up for longer.</summary>
    private const float JustBegun = 4;

    /// <summary>Seconds for which its owner can do nothing once it is stopped, however short the cause was. Inside a storm the next blow follows.</summary>
    private const float Staggers = 2.2f, StaggersInStorm = 0.8f;

    /// <summary>
    /// Seconds from a stopped great blow to its owner's next one: by then another card is likely ready. Great bosses leave no time to be bored, less
    /// and less of it until their storm, and only that comes before.
    /// </summary>
    private const float Recovers = 5.5f, GreatBossRecovers = 4.9f, GreatBossRecoversLast = 4.1f;

    /// <summary>Seconds without a great blow, an opening or a call before a storm begins: nobody takes what is still to be seen of them for a part of it.</summary>
    private const float Hush = 1;

    /// <summary>The share of its owner's health that can be lost between the moment at which a new part of the fight is due and its begin.</summary>
    private const float Leeway = 0.2f;

    /// <summary>Seconds for which a great blow waits at most for a card. By then all have recharged.</summary>
    private const float CardsRecharge = 9;

    /// <summary>Seconds until its owner can do it again.</summary>
    [Authored] private float _recastTime = 18;

    /// <summary>Seconds of a fight, or from its owner's arrival, before the first one.</summary>
    [Authored] private float _firstAfter = 10;

    /// <summary>Seconds for which all other great blows of the fight wait once this one has begun.</summary>
    [Authored] private float _othersWait = 18;

    /// <summary>The share of its owner's health from which on it comes at all.</summary>
    [Authored(Min = 0, Max = 1)] private float _belowHealth = 1;

    /// <summary>The share of health that a hero must have fallen below: whoever asks for healing should find somebody who looks hurt.</summary>
    [Authored(Min = 0, Max = 1)] private float _heroBelowHealth = 1;

    /// <summary>It does not take turns, but comes as soon as it can.</summary>
    [Authored] private bool _waitsForNobody;

    /// <summary>It comes together with the next one of a friend that asks for the same, so that not all can be stopped by one hero.</summary>
    [Authored] private bool _joinsIn;

    /// <summary>Its owner stands open after one that has landed, too: for foes of the first evening, so that there is a way back.</summary>
    [Authored] private bool _leavesOpen;

    /// <summary>It comes only when its owner's storm calls it.</summary>
    [Authored] private bool _isCalledByStorm;

    /// <summary>It comes once, when its owner is as good as beaten. Nothing brings a great boss down before that.</summary>
    [Authored] private bool _isLast;

    /// <summary>Once due for the first time, it comes so many seconds after its owner was made dizzy while doing nothing great.</summary>
    [Authored] private float _angryAfter = 2.5f;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject("offGuard")] private readonly StatusEffectConfig _offGuard = null!;

    private bool _hasBegun, _isCalled, _wasSeen;

    /// <summary>
    /// Whether the player has stopped the latest one in the last part of its clock, or was as good: whoever ends a storm with it need not dare.
    /// </summary>
    public bool WasStoppedLate { get; internal set; }

    /// <summary>When it could have begun if it waited for no card.</summary>
    private double _due;

    /// <summary>When players last had something else to look at.</summary>
    private double _lastStir;

    public override bool IsShared => true;
    public override bool IsDone => IsDue && (!(WaitsForCard || WouldBreakWord) || IsInStorm);
    public override float RemainingCharge => IsItsTime ? base.RemainingCharge : MathF.Max(base.RemainingCharge, _recastTime);

    private bool IsDue => base.IsDone && IsItsTime;

    /// <summary>Whether the latest great blow of the fight, its own or a friend's, began a moment ago.</summary>
    private bool HasJustBegun => _hasBegun && Timer.ProgressSeconds <= JustBegun;

    /// <summary>While its owner's storm rages nothing waits: that would only hurt longer.</summary>
    private bool IsInStorm => AbilitySource.Has(static ability =>
        ability.OnCastModules.Exists(static module => module is AbilityStormModule { Storm.IsOver: false }));

    private bool WaitsForCard => !_isCalledByStorm && !_isLast && _partyService.LocalPlayerPartyValue is { } party && GameTime.Seconds < _due + CardsRecharge
        && GreatBlows.IsBeyondHelp(BaseAbility, party, isFirst: !_hasBegun);

    /// <summary>
    /// Players were just told to strike whoever stands open, or to play a card when they are called. Nobody sets a trap for them meanwhile, and no storm
    /// comes to protect whoever stands open.
    /// </summary>
    private bool WouldBreakWord => BeginsStorm ? GameTime.Seconds < _lastStir + Hush
        : GreatBlows.AnswerTo(BaseAbility) == BlowAnswer.Wait && (GreatBlows.IsAnyOpen(_combatService) || CallsHeroes);

    private bool IsMuchGoingOn => GreatBlows.IsAnyWoundUp(_combatService) || GreatBlows.FindOpening(Caster) != null || CallsHeroes;

    private bool CallsHeroes => AbilitySource.Has(static ability =>
        ability.OnCastModules.Exists(static module => module is AbilityRollCallModule { IsOpen: true }));

    private bool BeginsStorm => BaseAbility.OnCastModules.Exists(static module => module is AbilityStormModule);

    /// <summary>
    /// The share of its owner's health that nothing takes before it was seen, if a new part of the fight begins with it. A storm begins as soon as it is due.
    /// </summary>
    internal float Holds => _wasSeen || !_waitsForNobody || _belowHealth is 0 or 1 ? 0 : _belowHealth - (BeginsStorm ? 0.01f : Leeway);

    /// <summary>Whether it is its owner's storm, or one of the blows that have to be answered to end that.</summary>
    internal bool IsOfStorm => _isCalledByStorm || BeginsStorm;

    /// <summary>Whether it is its owner's last answer.</summary>
    internal bool IsLast => _isLast;

    private bool IsItsTime => (!(_isCalledByStorm || _isLast) || _isCalled) && (_belowHealth == 1 || Caster.HealthShare <= _belowHealth) && (_heroBelowHealth == 1 || IsAnyHeroHurt());

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Timer.StartTimer(_firstAfter);
        Keep(_encounterService.ObserveEventStart.Subscribe(_ => Timer.StartTimer(_firstAfter)));
        if (BeginsStorm) Keep(Observable.EveryUpdate().Subscribe(_ => AwaitHush()));
        Keep(Caster.ObservableStatValue(Stat.Stun).Select(static stun => stun > 0).DistinctUntilChanged().Where(static dizzy => dizzy)
            .Subscribe(_ => GetAngry()));
        Keep(GreatBlows.ObserveEnd(ability, AbilityPhase.Cooldown).Subscribe(_ => Stagger()));
        Keep(GreatBlows.ObserveEnd(ability, AbilityPhase.InProgress).Subscribe(_ =>
        {
            WasStoppedLate = false; // whoever was pressed for it came to nothing
            if (_leavesOpen) StandOpen();
        }));
    }

    public override void StartCharging()
    {
        HaveOthersWait(_othersWait);
        Timer.StartTimer(_recastTime);
        (_hasBegun, _isCalled, _wasSeen) = (true, false, true);
        WasStoppedLate = _isLast || Storm.Of(Caster) is { IsOver: false } storm && storm.EndsWith(BaseAbility);
    }

    public override void Charge(float multiplier)
    {
        base.Charge(multiplier);
        if (!base.IsDone || !IsItsTime) _due = GameTime.Seconds;
    }

    /// <summary>Then it waits for no card either.</summary>
    public override void FullyCharge()
    {
        base.FullyCharge();
        _due = double.NegativeInfinity;
    }

    /// <summary>Has it come next, before any other great blow of the fight.</summary>
    internal void Call(float after)
    {
        HaveOthersWait(after + _othersWait);
        Timer.StartTimer(after);
        _isCalled = true;
    }

    internal void WaitAtLeast(float seconds) => Timer.StartTimer(Math.Max(Timer.RemainingSeconds, seconds));

    /// <summary>Its owner is out of breath, as open as if this had been stopped late, and does nothing great until that is over.</summary>
    internal void Tire()
    {
        WasStoppedLate = true;
        StandOpen();
        Recover();
    }

    /// <summary>Once a storm is due, nothing else begins that takes turns.</summary>
    private void AwaitHush()
    {
        if (IsMuchGoingOn) _lastStir = GameTime.Seconds;
        if (!IsDue) return;
        foreach (var foe in _combatService.ActiveEnemies)
            foreach (var blow in GreatBlows.Of(foe))
                if (blow.ChargeModule is AbilityGreatBlowChargeModule { _waitsForNobody: false, _isCalledByStorm: false } other) other.WaitAtLeast(Hush);
    }

    /// <summary>Asked in every frame, so it uses no memory.</summary>
    private bool IsAnyHeroHurt()
    {
        foreach (var hero in _partyService.LocalPlayerPartyValue?.Members ?? [])
            if (!hero.Stats.IsDead && hero.Stats.HealthShare < _heroBelowHealth) return true;
        return false;
    }

    /// <summary>Inside its storm a foe only reels: it stands open when that is over.</summary>
    private void Stagger()
    {
        if (Caster.IsDead) return;
        bool goesOn = Storm.Of(Caster)?.EndsWith(BaseAbility) == false;
        Caster.ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, goesOn ? StaggersInStorm : Staggers);
        if (goesOn) return;
        if (!GreatBlows.WasOnlyJustStopped(BaseAbility)) StandOpen();
        Recover();
    }

    private void Recover()
    {
        float recovers = Caster.LeftToCards > 0 ? float.Lerp(GreatBossRecoversLast, GreatBossRecovers, Caster.HealthShare) : Recovers;
        foreach (var blow in GreatBlows.Of(Caster))
            if (blow.ChargeModule is AbilityGreatBlowChargeModule { IsOfStorm: false } other) other.WaitAtLeast(recovers);
    }

    private void StandOpen() => Caster.StatusEffects?.AddStatusEffect(_offGuard, this);

    private void HaveOthersWait(float seconds)
    {
        foreach (var foe in _combatService.ActiveEnemies)
            foreach (var blow in GreatBlows.Of(foe))
                if (blow.ChargeModule is AbilityGreatBlowChargeModule other) other.WaitFor(this, seconds);
    }

    /// <summary>What else waits for nobody still waits for the blows of a storm.</summary>
    private void WaitFor(AbilityGreatBlowChargeModule other, float seconds)
    {
        if (_isCalledByStorm || (_waitsForNobody && !other.IsOfStorm)) return;
        bool joins = _joinsIn && (Timer.IsDone || !HasJustBegun) && !other.IsOfStorm && GreatBlows.AnswerTo(other.BaseAbility) == GreatBlows.AnswerTo(BaseAbility);
        if (joins) Timer.StartTimer(0);
        else WaitAtLeast(seconds);
        _hasBegun = true;
    }

    /// <summary>
    /// Not when a blow has just been stopped, its own or a friend's: that was well done. What waits for nobody cannot tell, and is never angry.
    /// </summary>
    private void GetAngry()
    {
        if (_hasBegun && !HasJustBegun && !_waitsForNobody) Timer.Skip(Math.Max(0, Timer.RemainingSeconds - _angryAfter));
    }
}
