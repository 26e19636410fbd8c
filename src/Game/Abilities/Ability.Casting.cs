using Engine.Diagnostics;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Stats;

namespace Talvik.Abilities;

// The cast state machine: idle, casting, in progress until the modules are done, cooling down, idle again.
public partial class Ability
{
    /// <summary>Seconds that a card has yet to recharge if anybody is to notice that it is ready all of a sudden.</summary>
    private const float Noticeable = 1;

    private readonly Event<BaseStats> _given = new();
    private bool _awaitsModules;

    /// <summary>Seconds, at the caster's pace: what the cast waits for is just as slow in a showtime.</summary>
    private float _heldFor;

    /// <summary>Seconds that the present cast takes longer than others.</summary>
    private float _longerBy;

    /// <summary>The latest cast was cancelled before it fired.</summary>
    public bool WasCalledOff { get; private set; }

    /// <summary>When the latest cast began, in seconds of the game's clock.</summary>
    public double BegunAt { get; private set; } = double.NegativeInfinity;

    /// <summary>
    /// When the latest cast fired, in seconds of the game's clock. What flies stands still while somebody else has the stage, and that time does not
    /// count.
    /// </summary>
    public double FiredAt { get; private set; } = double.NegativeInfinity;

    /// <summary>Since when somebody else has the stage.</summary>
    private double? _haltedAt;

    /// <summary>The present cast waits for somebody.</summary>
    public bool IsHeldBack => _heldFor > 0;

    /// <summary>The target of the present cast, if it has one.</summary>
    public BaseStats? AimedAt => State.Phase is AbilityPhase.Casting or AbilityPhase.InProgress ? State.Target : null;

    /// <summary>One for each place where the latest cast lands. They still tell whom it has hit when it is over.</summary>
    public List<BlowRing> Rings { get; } = [];

    public virtual AbilityAvailabilityState AbilityAvailabilityState
    {
        get
        {
            if (AbilitySource.Disables(this)) return AbilityAvailabilityState.AbilityDisabled;
            if (OnGlobalCooldown && !_globalCooldownTimer.IsDone) return AbilityAvailabilityState.AbilityNotReady;
            if (State.ChargePercent < 1 || State.Phase != AbilityPhase.Idle) return AbilityAvailabilityState.AbilityNotReady;
            if (_chargeModule is { IsShared: true, IsDone: false }) return AbilityAvailabilityState.AbilityNotReady;
            return IsAffordable ? AbilityAvailabilityState.Ready : AbilityAvailabilityState.NotEnoughMana;
        }
    }

    /// <summary>
    /// Whether the party has the mana beside what others who are casting will need; an ability without a cost is always affordable.
    /// </summary>
    public bool IsAffordable =>
        ManaCost <= 0 || AbilitySource.Character?.OwningParty is not { } party || party.Mana - party.PromisedMana >= ManaCost;

    public bool IsDone => State.Phase switch
    {
        AbilityPhase.Idle => true,
        AbilityPhase.Casting => _channellingTimer.IsDone,
        _ => _chargeModule.IsDone,
    };

    public float Progress => State.Phase switch
    {
        AbilityPhase.Idle => 1,
        AbilityPhase.Casting => _channellingTimer.Progress,
        _ => _chargeModule.Progress,
    };

    public float RemainingCharge => State.Phase switch
    {
        AbilityPhase.Idle => 0,
        AbilityPhase.Casting => MathF.Max(_channellingTimer.RemainingSeconds, _heldFor),
        _ => _chargeModule.RemainingCharge,
    };

    /// <summary>The same as players read it: in seconds that pass, however much faster its owner's cards come back.</summary>
    public float ShownCharge => State.Phase == AbilityPhase.Cooldown && _chargeModule is AbilityTimedChargeModule
        ? RemainingCharge / _usualCooldownSpeed : RemainingCharge;

    public float RemainingChargeValue => _chargeModule?.RemainingCharge ?? 0;
    public bool AlwaysShowRemainingCharge => _chargeModule?.AlwaysShowRemainingCharge ?? false;

    /// <summary>Whom a cast would reach now, or whom the present one will.</summary>
    public BaseStats[] FindTargets() =>
        _targetModule.GetTargets(AimedAt ?? AbilitySource.Character?.FindGoal(this) ?? _targetModule.CheckForTarget());

    /// <param name="target">Not used.</param>
    public bool CanCast(BaseStats? target) => AbilityAvailabilityState == AbilityAvailabilityState.Ready;

    public bool TryToStartChanneling(BaseStats? target)
    {
        if (!CanCast(target)) return false;
        StartChannelling(target);
        return true;
    }

    /// <summary>Begins the cast without testing availability.</summary>
    public virtual void StartChannelling(BaseStats? target)
    {
        (WasCalledOff, BegunAt, _heldFor, _longerBy) = (false, GameTime.Seconds, 0, _chargeModule.LongerBy);
        Rings.Clear();
        ClearActiveTargets();
        if (AbilitySource.Stats is { } caster) AddActiveTarget(caster);
        _baseModule.ChannelAbility(target);
        _chargeModule.StartCharging();
        _channellingTimer.StartTimer(CastTime);
        State = StateIn(AbilityPhase.Casting, target);
        _firing.Value = true;
    }

    /// <summary>Keeps the present cast from firing for so many seconds, or for longer if it is held back already.</summary>
    public void HoldBack(float seconds) => _heldFor = MathF.Max(_heldFor, seconds);

    /// <summary>Fires the cast: pays the mana and activates the on-cast modules.</summary>
    public virtual void InstantCast(BaseStats? target)
    {
        _awaitsModules = false;
        _firing.Value = true;
        FiredAt = GameTime.Seconds;
        State = StateIn(AbilityPhase.InProgress, target);
        AbilitySource.Character?.OwningParty?.ModifyMana(-ManaCost);
        _baseModule.CastAbility(target);
    }

    private void FollowShowTime(Ability? shown)
    {
        if (shown != null && shown != this) _haltedAt ??= GameTime.Seconds;
        else if (_haltedAt is { } since)
        {
            FiredAt += GameTime.Seconds - Math.Max(since, FiredAt);
            _haltedAt = null;
        }
    }

    /// <summary>Advances the cast or the cooldown by one frame. The ability set calls it.</summary>
    public virtual void Update()
    {
        switch (State.Phase)
        {
            case AbilityPhase.Casting:
                Channel();
                break;
            case AbilityPhase.Idle when _chargeModule is { IsShared: true, IsDone: false }:
                EnterCooldownState();
                break;
            case AbilityPhase.Cooldown:
                _chargeModule.Charge(_cooldownSpeed);
                State = _chargeModule.IsDone ? AbilityState.IDLE : StateIn(AbilityPhase.Cooldown, State.Target);
                break;
        }
    }

    /// <summary>Each time that it was recharging, and somebody has made it ready at once: players are shown who.</summary>
    public Observable<BaseStats> ObserveGiven => _given;

    /// <summary>The same, as the deed of a friend.</summary>
    internal void Recharge(BaseStats by)
    {
        bool isNews = State.Phase == AbilityPhase.Cooldown && RemainingCharge > Noticeable;
        Recharge();
        if (isNews) _given.Publish(by);
    }

    /// <summary>Makes it ready at once.</summary>
    public void Recharge()
    {
        _chargeModule.FullyCharge();
        Update();
    }

    /// <summary>Stops the channel or the active on-cast modules, and enters the cooldown.</summary>
    /// <param name="target">Not used.</param>
    public virtual void Cancel(BaseStats? target = null)
    {
        _awaitsModules = false;
        EndFiring();
        if (State.Phase == AbilityPhase.Idle) return;
        WasCalledOff |= State.Phase == AbilityPhase.Casting;
        foreach (var module in State.Phase == AbilityPhase.Casting ? _onChannelModules : _onCastModules)
            if (module.IsActive) module.Cancel();
        State = StateIn(AbilityPhase.Cooldown, null);
        ClearActiveTargets();
        if (WasCalledOff && AbilitySource.Character != null && Type != AbilityType.BasicAttack) Recharge(); // the player has got nothing for it
    }

    /// <summary>Publishes the charge module's state: idle if it is done, else cooling down.</summary>
    public void EnterCooldownState() => State = StateIn(_chargeModule.IsDone ? AbilityPhase.Idle : AbilityPhase.Cooldown, null);

    public virtual void OnChannelBehaviour(BaseStats[] targets) => Activate(_onChannelModules, targets);

    public virtual void OnCastBehaviour(BaseStats[] targets)
    {
        _awaitsModules = false;
        Activate(_onCastModules, targets);
        _awaitsModules = true;
        EndCastWhenDone();
    }

    /// <summary>Activates the on-trigger modules: a projectile or area of the ability has hit these targets.</summary>
    public virtual void OnTriggerBehaviour(BaseStats[] targets)
    {
        AddActiveTargets(targets);
        Activate(_onTriggerModules, targets);
    }

    public virtual void OnTriggerBehaviour(BaseStats target) => OnTriggerBehaviour([target]);

    private AbilityState StateIn(AbilityPhase phase, BaseStats? target) =>
        new(phase, _chargeModule.RemainingCharge, _chargeModule.Progress, target);

    private void Channel()
    {
        _channellingTimer.Update(1);
        _heldFor -= GameTime.Delta * MathF.Min(1, AbilitySource.Stats?.GetStatValue(Stat.TimeScale) ?? 1);
        _targetModule.Follow(State.Target);
        if (!_channellingTimer.IsDone || IsHeldBack || GameTime.Scale <= 0)
        {
            State = State;
            return;
        }
        InstantCast(State.Target);
        if (State.Phase == AbilityPhase.Casting) State = AbilityState.IDLE;
    }

    private void EndCastWhenDone()
    {
        if (!_awaitsModules) return;
        foreach (var module in _onCastModules)
            if (module.IsActive) return;
        _awaitsModules = false;
        EndFiring();
    }

    private void EndFiring()
    {
        _firing.Value = false;
        _longerBy = 0;
        if (State.Phase == AbilityPhase.InProgress) State = StateIn(AbilityPhase.Cooldown, State.Target);
    }

    /// <summary>A module that fails is reported and the others go on, so that no cast lasts for ever.</summary>
    private static void Activate(List<AbilityModule> modules, BaseStats[] targets)
    {
        foreach (var module in modules)
        {
            try
            {
                module.Activate(targets);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
                module.SetActive(false);
            }
        }
    }
}
