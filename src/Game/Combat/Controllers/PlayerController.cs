using Engine.Injection;
using Engine.Input;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Config;
using Talvik.Cutscenes;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Haptics;
using Talvik.Parties;
using Talvik.Player;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>Turns the player's keys into casts. Buttons on the screen press the same keys.</summary>
public sealed partial class PlayerController : Behaviour
{
    /// <summary>Seconds for which a press that comes a little too early still counts.</summary>
    private const float Patience = 0.5f;

    /// <summary>The same of a card that answers a foe in time: it shows "1", and whoever does what they are told is not refused for that.</summary>
    private const float LastSecond = 1;

    [Inject] private readonly IPlayerService _playerService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly BlowAnswerService _blowAnswerService = null!;
    [Inject] private readonly CardAdviceService _cardAdviceService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CutsceneService _cutsceneService = null!;
    [Inject] private readonly LastCardService _lastCardService = null!;
    [Inject] private readonly HapticFeedbackService _hapticFeedbackService = null!;
    [Inject("abilityVibration")] private readonly VibrationDefinition _abilityVibration = null!;
    [Inject("abilityKeys")] private readonly string[] _abilityKeyBindings = null!;
    [Inject("potionAbilityKeys")] private readonly string[] _potionKeyBindings = null!;
    [Inject("summonActionKey")] private readonly string _summonActionKeyBinding = null!;

    private readonly CompositeDisposable _controls = [], _showtimeDisposables = [];

    /// <summary>What was pressed too early, and is tried until it is over.</summary>
    private readonly List<(TryCast Cast, int Slot, double Pressed)> _earlyPresses = [];

    /// <summary>Nobody can cast in a cutscene, so its time does not count for a press.</summary>
    private double _lastCutscene = double.NegativeInfinity;
    private InputAction[] _abilityInput = [], _potionsAbilityInput = [];
    private InputAction _summonActionInput = null!;
    private bool _enableShowTime;

    /// <summary>Casts what the key of a slot stands for, if that can be done now.</summary>
    private delegate bool TryCast(int slot, bool reportFailure);

    /// <summary>Attaches or detaches the handlers of the ability, potion and summon keys.</summary>
    public void EnableControls(bool enabled)
    {
        _controls.Clear();
        if (!enabled) return;
        _controls.Add(_summonActionInput.Started.Subscribe(_ => Hear(TriggerSummon)));
        foreach (var (slot, key) in _abilityInput.Index()) _controls.Add(key.Started.Subscribe(_ => Hear(() => TriggerAbility(slot), slot)));
        foreach (var (slot, key) in _potionsAbilityInput.Index()) _controls.Add(key.Started.Subscribe(_ => Hear(() => TriggerPotion(slot))));
    }

    /// <summary>
    /// Casts the full supercharge of the member in this squad slot, or else their normal ability. Whoever stands too far from a great blow
    /// that it stops runs there first. If their card says that a friend has to be freed, they do that. Whoever is a moment too late to stop
    /// one keeps card and mana.
    /// </summary>
    public void TriggerAbility(int slot)
    {
        _blowAnswerService.Decide();
        if (GetPartyMemberAbility(slot) is var (member, card) && !_cardAdviceService.Look()[slot].IsOrder
            && GreatBlows.FindJustMissed(card, _combatService) is { } missed)
        {
            member.ComeTooLate(missed);
            return;
        }
        if (IsAskedNext(slot))
        {
            Press(AnswerNext, slot, mayWait: true);
            return;
        }
        if (!GoesToFree(slot) && !RunsToBlow(slot)) Press(CastAbility, slot, mayWait: IsAlmostReady(slot));
    }

    /// <summary>
    /// Whether the player has pressed the member in this squad slot, who is still busy or on the way, and acts in a moment.
    /// </summary>
    public bool IsCalled(int slot)
    {
        if (_partyService.LocalPlayerPartyValue!.Members[slot].RunsToStop != null || _heldPress?.Card == slot) return true;
        foreach (var press in _earlyPresses)
            if (press.Slot == slot && press.Cast != DrinkPotion) return true;
        return false;
    }

    /// <summary>Whether the player has pressed nothing for a moment, so that whoever speaks now doesn't break into it.</summary>
    public bool IsResting => _earlyPresses.Count == 0 && _partyService.LocalPlayerPartyValue is { } party
        && !party.PartyAbilitySet.Has(WasJustPressed)
        && Array.TrueForAll(party.Members, static hero => hero.RunsToStop == null && !hero.AbilitySet.Has(WasJustPressed));

    public void TriggerPotion(int slot) => Press(DrinkPotion, slot, mayWait: IsPotionAlmostReady(slot));

    public void TriggerSummon()
    {
        if (_partyService.LocalPlayerPartyValue is not { PartySummonAbility: { } summon } party) return;
        var saved = FindSaved(summon);
        if (!_encounterService.InEvent || !party.PartyAbilitySet.TryAbility(summon, target: null, reportFailure: true))
        {
            party.PartyAbilitySet.Refuse(summon);
            return;
        }
        GreatBlows.Save(saved);
        GreatBlows.AwaitHelp(_combatService);
        TriggerShowtime(null, summon);
    }

    /// <summary>Starts a showtime of the ability's duration, replacing one that is running.</summary>
    /// <param name="character">The caster; none for a summon.</param>
    public void TriggerShowtime(Character? character, Ability ability)
    {
        if (!_enableShowTime || _combatService.IsDecided) return;
        _hapticFeedbackService.Vibrate(_abilityVibration);
        _combatService.RegisterShowTimeEvent(character?.Stats, ability);
        _showtimeDisposables.Clear();
        _showtimeDisposables.Add(Observable.Timer(TimeSpan.FromSeconds(ability.BaseModule.ShowTimeDuration)).Subscribe(_ => EndShowtime()));
    }

    protected override void OnCreated()
    {
        _abilityInput = MakeActions("Ability", _abilityKeyBindings);
        _potionsAbilityInput = MakeActions("PartyAbility", _potionKeyBindings);
        _summonActionInput = new InputAction("SummonAbility", _summonActionKeyBinding) { Enabled = true };
    }

    protected override void OnStarted()
    {
        Keep(_configService.ObserveConfig<CombatConfig>().Subscribe(config => _enableShowTime = config.EnableShowTime));
        Keep(_playerService.ObservePlayerControlsEnabled.DistinctUntilChanged().Subscribe(EnableControls));
    }

    protected override void OnFrame()
    {
        if (_cutsceneService.IsCutsceneActive)
        {
            _lastCutscene = GameTime.Seconds;
            return;
        }
        EndRuns();
        if (_lastCardService.IsUnread) ForgetEarlyPresses();
        TryEarlyPresses();
    }

    private void TryEarlyPresses()
    {
        foreach (var press in _earlyPresses.ToArray())
        {
            bool isOver = press.Cast != AnswerNext && GameTime.Seconds >= Math.Max(press.Pressed, _lastCutscene) + Patience;
            if (press.Cast(press.Slot, reportFailure: isOver) || isOver) _earlyPresses.Remove(press);
        }
    }

    /// <summary>Ends a running showtime, which would otherwise last into the next scene.</summary>
    protected override void OnDestroyed()
    {
        if (_showtimeDisposables.Count > 0) EndShowtime();
        _controls.Dispose();
        foreach (var action in (InputAction[])[_summonActionInput, .. _abilityInput, .. _potionsAbilityInput]) action.Dispose();
    }

    /// <summary>Each press takes the place of an earlier one of the same key.</summary>
    private void Press(TryCast cast, int slot, bool mayWait)
    {
        _earlyPresses.RemoveAll(press => press.Slot == slot && press.Cast == DrinkPotion == (cast == DrinkPotion));
        if (!cast(slot, reportFailure: !mayWait) && mayWait) _earlyPresses.Add((cast, slot, GameTime.Seconds));
    }

    /// <summary>Before it is cast: that ends what it answers.</summary>
    private BaseStats[] FindSaved(Ability help) => GreatBlows.FindSaved(help, _combatService, _partyService.LocalPlayerPartyValue!.Members);

    private bool DrinkPotion(int slot, bool reportFailure)
    {
        if (_partyService.LocalPlayerPartyValue?.PartyAbilitySet is not { } party || slot >= party.PotionAbilities.Count) return false;
        var potion = party.PotionAbilities[slot];
        var saved = FindSaved(potion);
        if (!_encounterService.InEvent || !party.TryAbility(potion, target: null))
        {
            if (reportFailure) party.Refuse(potion);
            return false;
        }
        GreatBlows.Save(saved);
        GreatBlows.HoldBack(potion, _combatService);
        GreatBlows.AwaitHelp(_combatService);
        return true;
    }

    private bool CastAbility(int slot, bool reportFailure)
    {
        if (GetPartyMemberAbility(slot) is not var (member, ability)) return false;
        if (!_encounterService.InEvent)
        {
            if (reportFailure) member.AbilitySet.ReportAbilityFailed(AbilityAvailabilityState.CannotCastOther);
            return false;
        }
        if (_lastCardService.IsTooEarly)
        {
            if (reportFailure) member.Spare(BlowAnswer.Stop); // it was meant for a blow that somebody else has just answered
            return false;
        }
        if (member.RunsToStop == null && ability.CanCast(target: null) && FindReasonToKeep(ability) is { } reason)
        {
            if (reportFailure) member.Spare(reason);
            return false;
        }
        // A basic attack that has just begun gives way, so that no press is lost; but only to a cast that will succeed.
        if (ability.CanCast(target: null) && ability.TargetModule.CheckForTarget() != null) DropBasicAttack(member);
        var saved = FindSaved(ability);
        bool isToBeKept = _cardAdviceService.AsksToKeep(slot), helps = _cardAdviceService.Look()[slot].Says == CardSays.Helps;
        if (!member.TriggerAbility(ability, reportFailure, forceTarget: member.FindGoal(ability))) return false;
        member.IsOwedAnswer = !isToBeKept;
        GreatBlows.Save(saved);
        GreatBlows.HoldBack(ability, _combatService);
        if (helps) GreatBlows.AwaitHelp(_combatService); // whoever was asked to help first has time for the answer
        member.Movement.CancelNavigation(); // or whom it was meant for is out of reach when it strikes
        if (ability.Type == AbilityType.SuperchargeAbility) RestartCooldowns(member);
        TriggerShowtime(member, ability);
        return true;
    }

    /// <summary>
    /// No press is wasted on a foe that has only just begun to wait for one, or on those whom nothing hurts before they have asked for something.
    /// </summary>
    private BlowAnswer? FindReasonToKeep(Ability card) => GreatBlows.WouldBeSurprised(card, _combatService) ? BlowAnswer.Wait
        : GreatBlows.IsInVain(card, _combatService) ? BlowAnswer.Strike : null;

    /// <summary>Whether the member has something better to do than to cast, and sets out for it.</summary>
    private bool GoesToFree(int slot)
    {
        if (!_encounterService.InEvent || _cutsceneService.IsCutsceneActive || _partyService.LocalPlayerPartyValue is not { } party
            || slot >= party.Members.Length || _cardAdviceService.Look()[slot].Says != CardSays.Frees) return false;
        party.Members[slot].Digs = _cardAdviceService.Caught!.Load;
        return true;
    }

    /// <summary>
    /// Whether the member is on the way to a great blow, or sets out now. So does whoever only needs a moment: the foe waits for them, too.
    /// </summary>
    private bool RunsToBlow(int slot)
    {
        if (GetPartyMemberAbility(slot) is not var (member, ability)) return false;
        if (member.RunsToStop != null) return true;
        if (!_encounterService.InEvent || _cutsceneService.IsCutsceneActive) return false;
        bool isNearlyReady = ability is { IsAffordable: true, Phase: AbilityPhase.Cooldown, RemainingCharge: <= LastSecond };
        if (member.Stats.IsIncapacitated || !(isNearlyReady || ability.CanCast(target: null))) return false;
        var blow = GreatBlows.FindOneToRunTo(ability, _combatService, _partyService.LocalPlayerPartyValue!.Members);
        if (blow == null || MathF.Max(Patience, blow.RemainingCharge) < ability.RemainingCharge) return false;
        member.RunsToStop = blow;
        GreatBlows.AwaitRunner(ability, blow, _combatService);
        DropBasicAttack(member);
        return true;
    }

    /// <summary>
    /// Whoever has come near enough casts. If somebody else was faster they stop the next blow instead. Where there is none their card is
    /// kept, and the player is told so.
    /// </summary>
    private void EndRuns()
    {
        if (_partyService.LocalPlayerPartyValue is not { } party) return;
        for (int slot = 0; slot < party.Members.Length; slot++)
        {
            if (party.Members[slot].RunsToStop is not { } blow || GetPartyMemberAbility(slot) is not var (member, ability)) continue;
            bool isOver = blow.State.Phase != AbilityPhase.Casting || member.Stats.IsIncapacitated;
            if (!isOver)
            {
                if (GreatBlows.HasArrived(ability, blow, _combatService) && CastAbility(slot, reportFailure: false))
                    member.RunsToStop = null;
                continue;
            }
            member.RunsToStop = null;
            bool isDown = member.Stats.IsIncapacitated;
            if (!blow.WasCalledOff)
            {
                member.AbilitySet.ReportAbilityFailed(
                    isDown ? AbilityAvailabilityState.AbilityDisabled : AbilityAvailabilityState.NoTargetsInRange);
            }
            else if (!isDown && GreatBlows.IsAnyLeftTo(ability, _combatService, party.Members)) TriggerAbility(slot);
            else if (!isDown) member.Spare(BlowAnswer.Stop);
        }
    }

    /// <summary>It follows after whatever takes its place.</summary>
    private static void DropBasicAttack(Character member)
    {
        if (!member.AbilitySet.IsCastingAutoAttack()) return;
        member.AbilitySet.CancelAutoAttack(newGlobalCooldown: 0);
        member.AbilitySet.ActionList[0].Recharge();
    }

    /// <summary>
    /// Whoever is in the middle of a strike, or lacks a moment, can cast within the patience of a press. So they may when the fight has yet
    /// to begin, goes on after a cutscene, a boss has just knelt, or a foe who says "Wait!" is about to calm down.
    /// </summary>
    private bool IsAlmostReady(int slot)
    {
        if (GetPartyMemberAbility(slot) is not var (member, ability)) return false;
        if (_lastCardService.IsTooEarly) return !_lastCardService.IsUnread;
        if (!_encounterService.InEvent || (ability.CanCast(target: null) && GreatBlows.ComesTooSoon(ability, _combatService))) return true;
        return member.AbilitySet.CanCast(ability) switch
        {
            AbilityAvailabilityState.CannotCastOther => _cutsceneService.IsCutsceneActive,
            AbilityAvailabilityState.ThisAbilityIsCasting => ability.State.Phase == AbilityPhase.Idle,
            AbilityAvailabilityState.AbilityNotReady => ability.RemainingCharge <= Patience,
            AbilityAvailabilityState.NoTargetsInRange => true, // somebody comes near enough in a moment
            _ => false,
        };
    }

    /// <summary>The same of a potion. One that is used up never is.</summary>
    private bool IsPotionAlmostReady(int slot) => !_encounterService.InEvent
        || (_partyService.LocalPlayerPartyValue?.PartyAbilitySet.PotionAbilities.ElementAtOrDefault(slot) is { } potion
            && (potion.ChargeModule.IsDone || potion.RemainingCharge is > 0 and <= Patience));

    private static bool WasJustPressed(Ability card) => card.Type.IsCard() && GameTime.Seconds - card.BegunAt < Patience;

    private static InputAction[] MakeActions(string name, string[] keys) =>
        [.. keys.Select((key, i) => new InputAction($"{name} {i + 1}", key) { Enabled = true })];

    private static void RestartCooldowns(Character member)
    {
        foreach (var ability in member.AbilitySet.Abilities)
        {
            if (!ability.Type.IsUsualCard()) continue;
            ability.ChargeModule.StartCharging();
            ability.EnterCooldownState();
        }
    }

    private (Character Member, Ability Ability)? GetPartyMemberAbility(int slot) =>
        _partyService.LocalPlayerPartyValue is { } party && slot < party.Members.Length && party.Members[slot].AbilitySet.Card is { } card
            ? (party.Members[slot], card) : null;

    private void EndShowtime()
    {
        _combatService.ClearShowTime();
        _showtimeDisposables.Clear();
    }
}
