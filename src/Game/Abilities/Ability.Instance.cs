using Engine.Content;
using Engine.Streams;
using R3;
using Talvik.Common.Services;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// An instance of the ability: how one owner's copy is made and destroyed, and its run-time state.
public partial class Ability
{
    private readonly CurrentValue<AbilityState> _state = new(AbilityState.IDLE);
    private readonly CurrentValue<AbilityPhase> _phase = new(AbilityPhase.Idle);
    private readonly CurrentValue<bool> _isDisabled = new(false);
    private readonly CurrentValue<bool> _firing = new(false);
    private readonly CurrentValue<List<BaseStats>> _activeTargets = new([]);
    private readonly CompositeDisposable _disposables = [];
    private readonly Timer _channellingTimer = new(0);
    private Timer _globalCooldownTimer = new();
    private AbstractAbilitySet? _abilitySet;
    private float _cooldownSpeed = 1;

    /// <summary>The same, also while it stands still for a trick or a cutscene.</summary>
    private float _usualCooldownSpeed = 1;
    private bool _isShared;

    /// <summary>The ability set that holds this instance.</summary>
    public AbstractAbilitySet AbilitySource =>
        _abilitySet ?? throw new InvalidOperationException($"'{this}' has no owner: only copies are cast.");
    public bool IsDestroyed { get; private set; }

    public AbilityState State
    {
        get => _state.Value;
        set
        {
            Phase = value.Phase;
            _state.Value = value;
            if (_phase.Value != Phase) _phase.Value = Phase;
        }
    }

    /// <summary>That of its state, kept at hand: owners ask all their abilities for it in every frame.</summary>
    public AbilityPhase Phase { get; private set; }

    /// <summary>Whether it changes by itself: it is cast, recharges, or its charge may be used up from outside.</summary>
    internal bool NeedsFrames => Phase is AbilityPhase.Casting or AbilityPhase.Cooldown || _isShared;

    /// <summary>Told in every frame while the ability is cast or recharges.</summary>
    public Observable<AbilityState> ObserveState() => _state;

    /// <summary>Told on changes only.</summary>
    public Observable<AbilityPhase> ObservePhase() => _phase;

    /// <summary>True while the owner's abilities are disabled, as by a stun.</summary>
    public Observable<bool> ObserveIsDisabled => _isDisabled;

    /// <summary>True from the beginning of a cast until its modules are done.</summary>
    public bool IsFiring => _firing.Value;
    public Observable<bool> ObserveFiring => _firing;

    /// <summary>The caster and the targets of the current cast.</summary>
    public Observable<List<BaseStats>> ObserveActiveTargets => _activeTargets;

    /// <summary>Seconds until the summoned entity leaves.</summary>
    public float TimeRemaining { get; set; }

    /// <summary>Seconds before its end at which the summoned entity shows its warning.</summary>
    public float LittleTimeRemainingValue { get; set; }

    /// <summary>Seconds that the ability's effect lasts.</summary>
    public float Duration { get; set; }

    /// <summary>The height at which the ability's projectiles fly.</summary>
    public float AbilityHeight { get; set; }

    /// <summary>The ability's area of effect.</summary>
    public AbilityShape TargetShape { get; set; } = new();
    public float ShapePrimarySize { get => TargetShape.PrimaryMeasurement; set => TargetShape.PrimaryMeasurement = value; }
    public float ShapeSecondarySize { get => TargetShape.SecondaryMeasurement; set => TargetShape.SecondaryMeasurement = value; }

    /// <summary>The extra module of a passive or summon ability. It is set up last, since it may start the first cast.</summary>
    private protected virtual AbilityModule? SpecialModule { get => null; set { } }

    /// <summary>Makes an instance for one owner, with the modules that the owner's modifiers add.</summary>
    public Ability Instantiate(AbstractAbilitySet source, Timer globalCooldownTimer, IReadOnlyList<AbilityModifier> modifiers)
    {
        var instance = this.Copy();
        instance._globalCooldownTimer = globalCooldownTimer;
        instance.AddModifiers(modifiers);
        instance.InstantiateModules(this);
        try
        {
            instance.Setup(source);
        }
        catch
        {
            instance.Destroy();
            throw;
        }
        return instance;
    }

    private void AddModifiers(IReadOnlyList<AbilityModifier> modifiers)
    {
        foreach (var modifier in modifiers)
        {
            if (modifier.NameOfModifiedAbility != Name) continue;
            var modules = modifier.Type switch
            {
                AbilityModifierType.OnCast => _onCastModules,
                AbilityModifierType.OnChannel => _onChannelModules,
                AbilityModifierType.OnTrigger => _onTriggerModules,
                _ => throw new ArgumentOutOfRangeException(nameof(modifiers), modifier.Type, $"'{modifier}' does not say when it runs."),
            };
            modules.Add(modifier.Module.Copy());
        }
    }

    /// <summary>Replaces the authored modules by copies. The modifiers' modules, which follow them, are copies already.</summary>
    private void InstantiateModules(Ability source)
    {
        _baseModule = source._baseModule.Copy();
        _chargeModule = source._chargeModule.Copy();
        _targetModule = source._targetModule.Copy();
        CopyModules(source._onChannelModules, _onChannelModules);
        CopyModules(source._onCastModules, _onCastModules);
        CopyModules(source._onTriggerModules, _onTriggerModules);
        SpecialModule = source.SpecialModule?.Copy();
    }

    private void Setup(AbstractAbilitySet source)
    {
        _abilitySet = source;
        _disposables.Add(source.ObserveAbilitiesDisabled.DistinctUntilChanged().Subscribe(disabled => _isDisabled.Value = disabled));
        _baseModule.Setup(this);
        _chargeModule.Setup(this);
        _targetModule.Setup(this);
        _isShared = _chargeModule.IsShared;
        EnterCooldownState();
        foreach (var module in _onChannelModules) module.Setup(this);
        foreach (var module in _onCastModules)
        {
            module.Setup(this);
            _disposables.Add(module.ObserveIsActive.Subscribe(_ => EndCastWhenDone()));
        }
        foreach (var module in _onTriggerModules) module.Setup(this);
        _disposables.Add(InjectionUtils.GetContainer().Resolve<CombatService>().ObserveShowTimeInstance.Subscribe(showTime =>
        {
            if (showTime.Ability != this) ClearActiveTargets();
            FollowShowTime(showTime.Ability);
        }));
        SpecialModule?.Setup(this);
    }

    /// <summary>Ends the instance and its modules. The ability set calls it.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        _disposables.Dispose();
        DestroyModules();
    }

    private void DestroyModules()
    {
        _baseModule.Destroy();
        _chargeModule.Destroy();
        _targetModule.Destroy();
        foreach (var module in _onChannelModules) module.Destroy();
        foreach (var module in _onCastModules) module.Destroy();
        foreach (var module in _onTriggerModules) module.Destroy();
        SpecialModule?.Destroy();
    }

    public void ClearActiveTargets() => _activeTargets.Value = [];

    public void AddActiveTarget(BaseStats target)
    {
        var targets = _activeTargets.Value;
        if (targets.Contains(target)) return;
        targets.Add(target);
        _activeTargets.Value = targets;
    }

    public void AddActiveTargets(BaseStats[] targets)
    {
        var all = _activeTargets.Value;
        foreach (var target in targets)
            if (!all.Contains(target)) all.Add(target);
        _activeTargets.Value = all;
    }

    /// <summary>Whether the target is alive, in range, and on the side that the ability is for.</summary>
    public virtual bool IsValidTarget(BaseStats? target) => _targetModule.IsValidTarget(target, checkDistance: true, includeDead: false);

    public void SetCooldownSpeed(float speed)
    {
        _cooldownSpeed = speed;
        if (speed > 0) _usualCooldownSpeed = speed;
    }

    public static TimeSpan AbilityDelay(float seconds) => TimeSpan.FromSeconds(Math.Max(seconds, 0));

    private static void CopyModules(List<AbilityModule> from, List<AbilityModule> to)
    {
        for (int i = 0; i < from.Count; i++) to[i] = from[i].Copy();
    }
}
