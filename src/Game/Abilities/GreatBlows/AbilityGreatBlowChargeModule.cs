using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Barks;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Run;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// Recharges a great blow, and tells when it may begin. Foes take turns with them, and the first one comes when heroes have had time to get
/// ready, so that each can be answered. Whoever stops one finds its owner open for some seconds, unless it knew the trick; whoever makes
/// them dizzy without need only makes them angry.
/// </summary>
public sealed partial class AbilityGreatBlowChargeModule : AbilityTimedChargeModule
{
    /// <summary>Seconds for which a great blow waits at most for a card. By then all have recharged.</summary>
    private const float CardsRecharge = 9;

    /// <summary>
    /// The same while cards are ready but the mana for them was just spent, perhaps on what a friend of its owner had asked for. Until then
    /// each hero has brought some by a plain blow, so that even an empty bar holds enough.
    /// </summary>
    private const float ManaReturns = 2;

    /// <summary>
    /// The share of a great boss's health that can be lost between the moment at which a new part of the fight is due and its begin: one card must
    /// not take two parts at once.
    /// </summary>
    private const float Leeway = 0.07f;

    /// <summary>The same of a mini-boss, who has fewer parts: a single card takes it no further, however strong.</summary>
    private const float LeewayOfMiniBoss = 0.15f;

    /// <summary>The same for a storm, which begins as soon as it is due.</summary>
    private const float LeewayOfStorm = 0.01f;

    /// <summary>The share of a great boss's health down to which every second of its great blows is a lighter one.</summary>
    private const float LightUntil = 0.5f;

    /// <summary>Seconds until its owner can do it again.</summary>
    [Authored] private float _recastTime = 18;

    /// <summary>Seconds of a fight, or from its owner's arrival, before the first one.</summary>
    [Authored] private float _firstAfter = 10;

    /// <summary>Seconds for which all other great blows of the fight wait once this one has begun.</summary>
    [Authored] private float _othersWait = 18;

    /// <summary>The share of its owner's health from which on it comes at all.</summary>
    [Authored(Min = 0, Max = 1)] private float _belowHealth = 1;

    /// <summary>
    /// The share of health that a hero must have fallen below: whoever asks for healing should find somebody who looks hurt.
    /// </summary>
    [Authored(Min = 0, Max = 1)] private float _heroBelowHealth = 1;

    /// <summary>It does not take turns, but comes as soon as it can.</summary>
    [Authored] private bool _waitsForNobody;

    /// <summary>It comes together with the next one of its like.</summary>
    [Authored] private bool _joinsIn;

    /// <summary>Its owner stands open after one that has landed, too: for foes of the first evening, so that there is a way back.</summary>
    [Authored] private bool _leavesOpen;

    /// <summary>Its short clock has no last part that would be worth waiting for: it brings mana to answer it, and the sooner, the safer.</summary>
    [Authored] private bool _isHasty;

    /// <summary>It comes only when its owner's storm calls it.</summary>
    [Authored] private bool _isCalledByStorm;

    /// <summary>It comes only when a card has broken the shield behind which its owner wound up another one, and then at once.</summary>
    [Authored] private bool _followsShield;

    /// <summary>
    /// Players have read when it comes. The first time it does, whoever stands open and whatever cards they have left, and its owner does not fall
    /// before.
    /// </summary>
    [Authored] private bool _isPromised;

    /// <summary>
    /// It comes once, when its owner is as good as beaten, in the order of their list. Nothing brings a great boss down before that.
    /// </summary>
    [Authored] private bool _isLast;

    /// <summary>Once due for the first time, it comes so many seconds after its owner was made dizzy while doing nothing great.</summary>
    [Authored] private float _angryAfter = 2.5f;

    [Inject] private readonly BarkService _barkService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly DungeonService _dungeonService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject("offGuard")] private readonly StatusEffectConfig _offGuard = null!;

    /// <summary>Whether somebody has called it since it last began.</summary>
    private bool _isCalled;

    /// <summary>When it could have begun if it waited for no card.</summary>
    private double _due;

    public override bool IsShared => true;

    /// <summary>
    /// It may begin. While its owner's storm rages nothing waits for cards or for calm: players would strike in vain for as long. Nor does
    /// what has to be seen before anything hurts its owner again, not even for the words with which that is announced.
    /// </summary>
    public override bool IsDone => IsDue && !IsAfterPromise && !WouldHideFall
        && (IsInStorm || ((Caster.IsHeld || GameTime.RealSeconds >= _barkService.WarnsUntil)
        && (IsAwaited || !(WaitsForCard || WaitsForFirst || WouldBreakWord || WouldInterrupt || WouldForestall))));
    public override float RemainingCharge => IsItsTime ? base.RemainingCharge : MathF.Max(base.RemainingCharge, _recastTime);

    /// <summary>Whether it is its owner's storm, or one of the blows that have to be answered to end that.</summary>
    internal bool IsOfStorm => _isCalledByStorm || BeginsStorm;

    internal bool WaitsForNobody => _waitsForNobody;

    internal bool IsHasty => _isHasty;

    /// <summary>
    /// A boss strikes lighter this time. A mini-boss does so with the first great blow of its fight, which teaches and ends nothing. A great one
    /// does so every second time, until it is half beaten: players choose what they answer.
    /// </summary>
    internal bool IsBearable { get; private set; }

    /// <summary>Whether players are told to wait, and may still learn what that means. In a storm they know it.</summary>
    internal bool IsTrap => GreatBlows.AnswerTo(BaseAbility) == BlowAnswer.Wait && !IsOfStorm;

    /// <summary>Whether players have met it in this fight.</summary>
    internal bool WasSeen { get; private set; }

    /// <summary>Whether its owner comes up with it as soon as they have lost their shield.</summary>
    internal bool FollowsShield => _followsShield;

    /// <summary>Whether it belongs to its owner's last stand.</summary>
    internal bool IsLast => _isLast;

    /// <summary>
    /// The share of its owner's health that nothing takes before it was seen, if a new part of a great boss's fight begins with it.
    /// </summary>
    internal float Holds => !BeginsPart ? 0
        : Caster.LeftToCards > 0 ? _belowHealth - (BeginsStorm ? LeewayOfStorm : Leeway)
        : _isPromised ? MathF.Max(_belowHealth - LeewayOfMiniBoss, Tiredness.AsGoodAsBeaten) : 0;

    /// <summary>Whether players have read that it comes at this point of its owner's health, and have yet to see it.</summary>
    internal bool IsOwed => IsPromised && BeginsPart && Caster.HealthShare <= _belowHealth;

    private bool IsPromised => _isPromised && !WasSeen;

    private bool BeginsPart => !WasSeen && _waitsForNobody && _belowHealth is not (0 or 1);

    /// <summary>
    /// Whether nothing hurts its owner any further before this was seen: players would strike in vain for as long as it waits.
    /// </summary>
    private bool IsAwaited => Caster.IsHeld && Holds > 0 && Caster.HealthShare <= _belowHealth && !(BeginsStorm && IsAnyPartToCome());

    private bool BeginsStorm => Storm.BeginsWith(BaseAbility);

    private bool EndsStorm => Storm.Of(Caster)?.EndsWith(BaseAbility) == true;

    /// <summary>Whether it comes right after a great boss's shield: nobody has had time to get ready.</summary>
    private bool IsSecondOfClimax => _followsShield && Caster.LeftToCards > 0;

    private bool ComesOnlyWhenCalled => _isCalledByStorm || _followsShield || _isLast;

    /// <summary>Players have earned a hit on whoever stands open. What they were promised waits for one, all else until no card is ready.</summary>
    private bool IsDue => IsReady && !(BeginsPart && (IsPromised ? GreatBlows.IsHitOwed(Caster)
        : GreatBlows.IsOpenTo(Caster, _combatService, _partyService.LocalPlayerPartyValue)));

    private bool IsReady => base.IsDone && IsItsTime;

    private bool IsItsTime => IsForetold
        || ((!ComesOnlyWhenCalled || _isCalled) && !IsPointless && !(BeginsStorm && IsAnyPartToCome())
        && (_belowHealth == 1 || Caster.HealthShare <= _belowHealth) && (_heroBelowHealth == 1 || IsAnyHeroHurt()));

    /// <summary>Plain blows would end it before anybody could answer. What is meant for such a moment comes all the same.</summary>
    private bool IsPointless => _belowHealth == 1 && !ComesOnlyWhenCalled && GreatBlows.IsAboutToFall(Caster);

    private bool IsInStorm => AbilitySource.Has(static ability =>
        ability.OnCastModules.Exists(static module => module is AbilityStormModule { Storm.IsOver: false }));

    private bool WaitsForCard => !IsPromised && (!ComesOnlyWhenCalled || _followsShield) && !_dungeonService.IsToldByStory
        && _partyService.LocalPlayerPartyValue is { } party && GameTime.Seconds < _due + CardsRecharge
        && ((_foretoldUntil == null && (IsToBeForetold || GreatBlows.IsBeyondHelp(BaseAbility, party, isFirst: !_hasBegun)))
            || (!IsForetold && GameTime.Seconds < _due + ManaReturns && GreatBlows.IsTooDear(BaseAbility, party.Members))
            || GreatBlows.IsHelpDizzy(BaseAbility, party.Members));

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Timer.StartTimer(_firstAfter);
        Keep(_encounterService.ObserveEventStart.Subscribe(_ =>
        {
            Timer.StartTimer(FirstInThisFight);
            _lastAsked = GameTime.Seconds;
            TakeBack();
        }));
        if (BeginsStorm) Keep(Observable.EveryUpdate().Subscribe(_ => AwaitHush()));
        Keep(Caster.ObservableStatValue(Stat.Stun).Select(static stun => stun > 0).DistinctUntilChanged().Where(static dizzy => dizzy)
            .Subscribe(_ => GetAngry()));
        Keep(_combatService.OnHealthChanged.Where(change => change.Target == Caster && change.Source.AbilityType?.IsCard() == true)
            .Subscribe(change => OnStruck(change.Source)));
        Keep(GreatBlows.ObserveEnd(ability, AbilityPhase.Cooldown).Subscribe(_ => EndStopped()));
        Keep(GreatBlows.ObserveEnd(ability, AbilityPhase.InProgress).Subscribe(_ => EndLanded()));
    }

    /// <summary>It begins.</summary>
    public override void StartCharging()
    {
        bool isHelped = _isLast || IsSecondOfClimax || _dungeonService.IsToldByStory;
        bool leavesChoice = !IsOfStorm && GreatBlows.CallOf(BaseAbility) == BlowAnswer.Either; // which is none with one card
        if ((isHelped || leavesChoice) && GreatBlows.IsAnnounced(BaseAbility))
            GreatBlows.ReadyHelp(BaseAbility, _partyService.LocalPlayerPartyValue, isPaidFor: isHelped || IsPromised);
        else if (IsAwaited || IsPromised) GreatBlows.BringMana(BaseAbility, _partyService.LocalPlayerPartyValue);
        if (IsPromised) GreatBlows.CloseUp(Caster);
        if (BeginsStorm || GreatBlows.IsAnnounced(BaseAbility)) ShutRegister();
        bool isFirst = !_hasBegun;
        if (FindPartner() == null) _first = null; // from an earlier turn
        else if (IsSecond) _combatService.PairsLeft--;
        HaveOthersWait((IsPairDue ? MathF.Min(PairComes, _othersWait) : _othersWait) * _combatService.Patience);
        TakeBack();
        _calledOutUntil = 0;
        Timer.StartTimer(_recastTime);
        IsBearable = !_waitsForNobody && !ComesOnlyWhenCalled && GreatBlows.IsAnnounced(BaseAbility) && EnemyConfig.Of(Caster) switch
        {
            { IsBoss: true } => Caster.HealthShare > LightUntil && _combatService.TakesSecondTurn(),
            { LeadsFight: true } => isFirst,
            _ => false,
        };
        (_hasBegun, _isCalled, WasSeen, WasStoppedLate, WasOneOfAll, WasForced) = (true, false, true, false, false, false);
    }

    /// <summary>Ice and paint delay no storm: players could only watch for as long.</summary>
    public override void Charge(float multiplier)
    {
        base.Charge(_isCalledByStorm ? MathF.Max(multiplier, 1) : multiplier);
        PayForHit();
        TakePlaceOfForetold();
        Foretell();
        if (!IsDue) _due = GameTime.Seconds;
        else if (IsForetold && IsDone) FreeHands();
    }

    /// <summary>Then it waits for no card either.</summary>
    public override void FullyCharge()
    {
        base.FullyCharge();
        _due = double.NegativeInfinity;
    }

    /// <summary>Whether a squad was so quick that it would miss a part of the fight, or meet it after the storm.</summary>
    private bool IsAnyPartToCome() => AbilitySource.Has(static ability =>
        ability.ChargeModule is AbilityGreatBlowChargeModule { BeginsStorm: false }
            and ({ Holds: > 0 } or { _followsShield: true, _isCalled: true }));

    /// <summary>Asked in every frame, so it uses no memory.</summary>
    private bool IsAnyHeroHurt()
    {
        foreach (var hero in _partyService.LocalPlayerPartyValue?.Members ?? [])
            if (!hero.Stats.IsDead && hero.Stats.HealthShare < _heroBelowHealth) return true;
        return false;
    }
}
