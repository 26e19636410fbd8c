/*
 * Animates the gauge from the states that the local party's summon publishes. OnStarted follows
 * the party and its current summon, and OnSummonState sends a state either to OnSummonCharged,
 * which moves the leading fill, waits and lets the main fill follow, or to OnSummonCasted, which
 * drains the gauge. Both run detached and can overlap, so they meet through _discharging and the
 * charge fields, and are stopped through the token sources. During a drain new charge moves only
 * the leading fill and is left in _dischargeValue for the drain to pick up.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Common.Streams;
using Talvik.Common.UI;
using Talvik.Parties;
using Talvik.Screens.Widgets;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// The gauge of the party's summon, and the key that calls it. A leading fill shows new charge; the main fill follows.
/// Its time goes on while the fight stands still.
/// </summary>
public sealed partial class SummonChargeBar : Behaviour
{
    [Authored(Required = true)] private Image _chargeIncomingBar = null!;
    [Authored(Required = true)] private Image _chargeBar = null!;
    [Authored] private Image? _abilityIcon;

    /// <summary>Timing of incoming charge. When it is based on speed, the time means full gauges a second instead.</summary>
    [Authored] private bool _incomingChargeSpeedBased = true;
    [Authored] private float _incomingChargeTimeValue = 1;
    [Authored] private Curve _incomingChargeCurve = Curve.Line;

    /// <summary>Wait and timing with which the gauge follows the incoming charge.</summary>
    [Authored] private float _stabilizingChargeWait = 1;
    [Authored] private bool _stabilizingChargeSpeedBased = true;
    [Authored] private float _stabilizingChargeTimeValue = 1;
    [Authored] private Curve _stabilizingChargeCurve = Curve.Line;

    /// <summary>Wait and timing with which the gauge drains.</summary>
    [Authored] private float _dischargeWait;
    [Authored] private bool _dischargeSpeedBased = true;
    [Authored] private float _dischargeTimeValue = 1;
    [Authored] private Curve _dischargeCurve = Curve.Line;

    [Authored] private SpriteStateChange[] _spriteStateChanges = [];
    [Authored] private ObjectStateChange[] _objectStateChanges = [];

    /// <summary>Seconds after which a full gauge calls attention to itself, and for how long.</summary>
    [Authored] private float _idleDelay = 3;
    [Authored] private float _idleStayTime = 2;
    [Authored] private SceneObject? _readyCtaObject;
    [Authored] private CanvasGroup? _readyCtaCanvasGroup;
    [Authored] private float _idleFadeIn = 0.25f;
    [Authored] private float _idleFadeOut = 0.25f;

    [Inject] private readonly IPartyService _partyService = null!;
    [Inject("summonActionKey")] private readonly string _summonActionKey = null!;

    private readonly CompositeDisposable _partyDisposables = [];
    private CancellationTokenSource? _chargeIncomingCancellationTokenSource, _chargeCancellationTokenSource,
        _dischargeCancellationTokenSource, _idlingCancellationTokenSource;
    /// <summary>
    /// True from the cast until the drain and the fill after it have ended. Meanwhile charge
    /// updates leave the button state and the main fill alone.
    /// </summary>
    private bool _discharging;
    /// <summary>
    /// _dischargeValue is the charge gained during a drain, to which the main fill rises
    /// afterwards. _previousChargePercent is where the leading fill starts at the next update;
    /// charging moves it on only once the main fill has arrived.
    /// </summary>
    private float _dischargeValue, _previousChargePercent;

    /// <summary>What the summon has told last, however far the gauge has come.</summary>
    private float _charge;

    public enum ButtonState
    {
        Empty = 0,
        FullyCharged = 1,
        SomeCharge = 2,
        Discharging = 3,
    }

    /// <summary>
    /// Compares exactly, so a charge has to be clamped first: 1.2 clamped to 1 is full, while 0.99
    /// is still SomeCharge.
    /// </summary>
    public static ButtonState GetButtonState(float charge) => charge switch
    {
        0 => ButtonState.Empty,
        1 => ButtonState.FullyCharged,
        _ => ButtonState.SomeCharge,
    };

    public void SetupAbilityIcon(Ability? ability)
    {
        if (ability != null && _abilityIcon != null)
            _abilityIcon.Sprite = (ability as SummonAbility)?.SummonModule?.SummonIcon ?? ability.Icon;
    }

    public void SetButtonState(ButtonState state)
    {
        foreach (var change in _objectStateChanges) change.Apply(state);
        foreach (var change in _spriteStateChanges) change.Apply(state);
        if (state == ButtonState.FullyCharged) IdleFeedback().Detach();
    }

    public void SetInitialState()
    {
        _chargeIncomingBar.FillAmount = _chargeBar.FillAmount = 0;
        SetButtonState(ButtonState.Empty);
        SetIdleFeedbackInitialState();
    }

    protected override void OnStarted()
    {
        SetInitialState();
        KeyCap.Bind(Object, _summonActionKey);
        // A gauge that stayed full publishes no new state, so the start of a fight has to ask for
        // the prompt itself.
        Keep(_encounterService.ObserveEventStart.Where(_ => !_discharging && GetButtonState(_charge) == ButtonState.FullyCharged)
            .Subscribe(_ => IdleFeedback().Detach()));
        Keep(_partyService.LocalPlayerParty.Where(static party => party != null).DistinctUntilChanged().Subscribe(party =>
        {
            _partyDisposables.Clear();
            _partyDisposables.Add(party!.PartyAbilitySet.ObserveRefused.Where(ability => ability == party.PartySummonAbility)
                .Subscribe(_ => Object.Get<Refusal>()?.Refuse()));
            // Switch lets go of the old summon as soon as another one, or none, takes its place.
            _partyDisposables.Add(party.ObservePartySummonAbility().Select(FollowSummon).Switch().Subscribe(OnSummonState));
        }));
    }

    /// <summary>
    /// Cancelled tasks still run into their catch and finally blocks, which check IsDestroyed
    /// before they go on to change the look.
    /// </summary>
    protected override void OnDestroyed()
    {
        _partyDisposables.Dispose();
        ThreadingUtils.Stop(ref _chargeIncomingCancellationTokenSource);
        ThreadingUtils.Stop(ref _chargeCancellationTokenSource);
        ThreadingUtils.Stop(ref _dischargeCancellationTokenSource);
        ThreadingUtils.Stop(ref _idlingCancellationTokenSource);
    }

    /// <summary>Hides the gauge without a summon. A recharging ability publishes its state every frame, so repeats are dropped.</summary>
    private Observable<AbilityState> FollowSummon(Ability? summon)
    {
        Object.Active = summon != null;
        if (summon == null) return Observable.Empty<AbilityState>();
        SetupAbilityIcon(summon);
        // The phase is part of the key, as a cast at an unchanged charge of 1 must still come
        // through.
        return summon.ObserveState().DistinctUntilChangedBy(static state => (state.Phase, state.ChargePercent));
    }

    /// <summary>
    /// Other phases, such as InProgress, leave the gauge as it is.
    /// </summary>
    private void OnSummonState(AbilityState state)
    {
        if (state.Phase is AbilityPhase.Idle or AbilityPhase.Cooldown) OnSummonCharged(state.ChargePercent).Detach();
        else if (state.Phase == AbilityPhase.Casting) OnSummonCasted().Detach();
    }

    private async Task OnSummonCharged(float chargePercent)
    {
        ThreadingUtils.Stop(ref _idlingCancellationTokenSource);
        var token = ThreadingUtils.Restart(ref _chargeIncomingCancellationTokenSource);
        _charge = Math.Clamp(chargePercent, 0, 1);
        if (!_discharging) SetButtonState(GetButtonState(_charge));
        // Starts where the main fill last arrived: after 0.4, a charge of 0.6 runs the leading
        // fill from 0.4 to 0.6, and after the wait the main fill does the same.
        _chargeIncomingBar.FillAmount = _previousChargePercent;
        try
        {
            await ChargeBar(_chargeIncomingBar, () => chargePercent,
                _incomingChargeSpeedBased, _incomingChargeTimeValue, _incomingChargeCurve, token);
            if (_discharging)
            {
                // The main fill belongs to the drain now, which reads this value once it has
                // emptied the gauge.
                _dischargeValue = chargePercent;
                return;
            }
            await Wait.RealSeconds(_stabilizingChargeWait, token);
        }
        catch (OperationCanceledException)
        {
            if (IsDestroyed || _discharging) return; // otherwise newer charge has come in, and the gauge may go on at once
        }
        // Ends an earlier follow, which throws before it can store its own, older percent below.
        token = ThreadingUtils.Restart(ref _chargeCancellationTokenSource);
        await Stabilise(() => chargePercent, token);
        _previousChargePercent = chargePercent;
    }

    private async Task OnSummonCasted()
    {
        // Must come before the cancels below: a cancelled charge looks at this flag in its catch,
        // and would otherwise go on to fill the main bar during the drain.
        _discharging = true;
        RemoveIdleFeedback();
        _chargeIncomingCancellationTokenSource?.Cancel(); // what came in before is spent
        _chargeCancellationTokenSource?.Cancel();
        var token = ThreadingUtils.Restart(ref _dischargeCancellationTokenSource);
        SetButtonState(ButtonState.Discharging);
        // The leading fill empties at once, while the main fill shows the old charge until it
        // drains.
        _charge = _dischargeValue = _previousChargePercent = _chargeIncomingBar.FillAmount = 0;
        try
        {
            await Wait.RealSeconds(_dischargeWait, token);
            await ChargeBar(_chargeBar, static () => 0, _dischargeSpeedBased, _dischargeTimeValue, _dischargeCurve, token);
            token = ThreadingUtils.Restart(ref _chargeCancellationTokenSource);
            await Stabilise(() => _dischargeValue, token);
        }
        finally
        {
            _previousChargePercent = _dischargeValue;
            _discharging = false;
            // Takes the newest charge told: a gauge that came back to 1 during the drain turns
            // full here, since updates could not change the look meanwhile.
            if (!IsDestroyed) SetButtonState(GetButtonState(_charge));
        }
    }

    private Task Stabilise(Func<float> target, CancellationToken token) =>
        ChargeBar(_chargeBar, target, _stabilizingChargeSpeedBased, _stabilizingChargeTimeValue, _stabilizingChargeCurve, token);

    private static Task ChargeBar(Image bar, Func<float> target, bool speedBased, float timeValue, Curve curve, CancellationToken token) =>
        UIUtils.Tween(() => bar.FillAmount, fill => bar.FillAmount = fill, target, speedBased, timeValue, curve, token);
}
