using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Cutscenes;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Holds the ability instances of one owner, updates them in every frame and decides whether they may be cast.</summary>
public abstract class AbstractAbilitySet : Behaviour
{
    /// <summary>Length of the cooldown that all abilities of the set share, in seconds.</summary>
    [Authored] private float _globalCooldown = 1;

    [Inject] private protected readonly CutsceneService _cutsceneService = null!;

    private readonly Timer _globalCooldownTimer = new();
    private readonly List<Held> _abilityInstances = [];
    private readonly CurrentValue<bool> _abilitiesDisabled = new(false);
    private readonly CurrentValue<Unit> _abilitesChanged = new(Unit.Default);
    private readonly Event<HealthChangedEvent> _hit = new(), _heal = new();
    private readonly Event<AbilityAvailabilityState> _abilityCastFailed = new();
    private readonly Event<Ability> _abilityCastSuccess = new();
    private IReadOnlyList<AbilityModifier> _abilityModifiers = [];
    private EntityComponentCache? _componentCache;

    /// <summary>The held instances. Replaced, never changed, since a cast may bring and take abilities while they are walked.</summary>
    private Ability[] _instances = [];

    /// <summary>None for owners without a body: a party, a room.</summary>
    public virtual EntityAnimationsHandler? AnimationsHandler => null;
    public virtual BaseStats? Stats => null;
    public virtual Character? Character => null;

    /// <summary>The origin from which the set's abilities measure range and direction.</summary>
    public virtual Transform AbilitySetTransform => Transform;

    public EntityComponentCache ComponentCache => _componentCache ??= EntityComponentCache.CreateCache(this);

    /// <summary>Where the player steers, for abilities that move their owner.</summary>
    public Vector3 WorldInput { get; set; }

    /// <summary>The result of each hit that the set's abilities deal.</summary>
    public Observable<HealthChangedEvent> Hit() => _hit;
    public Observable<HealthChangedEvent> Heal() => _heal;

    /// <summary>Why a cast was refused, if the caller asked for a report.</summary>
    public Observable<AbilityAvailabilityState> AbilityCastFailed => _abilityCastFailed;

    /// <summary>Each ability that begins to be cast. Passives, which start by themselves, are not among them.</summary>
    public Observable<Ability> AbilityCastSuccess => _abilityCastSuccess;
    public Observable<bool> ObserveAbilitiesDisabled => _abilitiesDisabled;

    public bool AbilitiesDisabled { get => _abilitiesDisabled.Value; private protected set => _abilitiesDisabled.Value = value; }

    /// <summary>Adding an asset again gives the same instance, and raises its reference count.</summary>
    public Ability AddAbility(Ability asset)
    {
        if (_abilityInstances.Find(held => held.Asset == asset) is { } known)
        {
            known.RefCount++;
            return known.Instance;
        }
        var instance = asset.Instantiate(this, _globalCooldownTimer, _abilityModifiers);
        _abilityInstances.Add(new Held(asset, instance));
        _instances = [.. _instances, instance];
        _abilitesChanged.Publish(Unit.Default);
        return instance;
    }

    public void RemoveAbility(Ability instance)
    {
        if (_abilityInstances.Find(held => held.Instance == instance) is not { } found || --found.RefCount > 0) return;
        _abilityInstances.Remove(found);
        _instances = Array.FindAll(_instances, other => other != instance);
        instance.Destroy();
        _abilitesChanged.Publish(Unit.Default);
    }

    /// <summary>All instances now and after every change.</summary>
    public Observable<List<Ability>> ObserveAbilities() => _abilitesChanged.Select(_ => Instances());

    /// <summary>Asks for a cast. With a cutscene it begins only after it.</summary>
    /// <returns>False if it is refused.</returns>
    public bool TryAbility(Ability instance, BaseStats? target, bool reportFailure = false)
    {
        // Who asks in every frame is spared the search for targets while the ability is not ready.
        if (!reportFailure && !instance.CanCast(target)) return false;
        var reason = CanCast(instance);
        if (reason != AbilityAvailabilityState.Ready)
        {
            if (reportFailure) ReportAbilityFailed(reason);
            return false;
        }
        return instance.CutsceneModule == null
            ? ChannelAbility(instance, target)
            : PlayCutscene(instance.CutsceneModule.CutsceneData, instance, target);
    }

    /// <summary>Begins the cast if the ability itself is ready.</summary>
    public bool ChannelAbility(Ability instance, BaseStats? target)
    {
        if (!instance.TryToStartChanneling(target)) return false;
        _abilityCastSuccess.Publish(instance);
        return true;
    }

    public abstract AbilityAvailabilityState CanCast(Ability instance);

    public void ReportAbilityFailed(AbilityAvailabilityState reason) => _abilityCastFailed.Publish(reason);

    /// <summary>What its casts under way will cost when they fire. Asked in every frame, so it copies no list.</summary>
    public float PromisedMana
    {
        get
        {
            float sum = 0;
            foreach (var instance in _instances)
                if (instance.Phase == AbilityPhase.Casting) sum += instance.ManaCost;
            return sum;
        }
    }

    /// <summary>Whether it holds one of that kind.</summary>
    public bool Has(Predicate<Ability> kind) => Find(kind) != null;

    internal Ability? Find(Predicate<Ability> kind) => Array.Find(_instances, kind);

    /// <summary>An ability with a blocking cast is being channelled.</summary>
    public bool IsCasting()
    {
        foreach (var instance in _instances)
            if (instance.BlockingCast && instance.Phase == AbilityPhase.Casting) return true;
        return false;
    }

    /// <summary>What of that kind is being channelled, and of several what fires first. Asked in every frame, so it copies no list.</summary>
    public Ability? FindCasting(Predicate<Ability> kind)
    {
        Ability? first = null;
        foreach (var instance in _instances)
            if (instance.Phase == AbilityPhase.Casting && kind(instance)
                && (first == null || instance.RemainingCharge < first.RemainingCharge)) first = instance;
        return first;
    }

    public bool AbilityInProgress()
    {
        foreach (var instance in _instances)
            if (instance.Phase is AbilityPhase.Casting or AbilityPhase.InProgress) return true;
        return false;
    }

    public void TriggerGlobalCooldown() => _globalCooldownTimer.StartTimer(_globalCooldown);

    public void ClearGlobalCooldown() => _globalCooldownTimer.Clear();

    /// <summary>Sets the modifiers for abilities that are added from now on.</summary>
    public void SetAbilityModifiers(IReadOnlyList<AbilityModifier> modifiers) => _abilityModifiers = modifiers;

    /// <param name="change">None when the target was dead already: that is no hit.</param>
    public void OnHit(HealthChangedEvent? change)
    {
        if (change != null) _hit.Publish(change);
    }

    /// <param name="change">None when the target was dead.</param>
    public void OnHeal(HealthChangedEvent? change)
    {
        if (change != null) _heal.Publish(change);
    }

    /// <summary>Whether its owner's state forbids this ability.</summary>
    internal virtual bool Disables(Ability ability) => AbilitiesDisabled;

    private protected bool Holds(Ability instance)
    {
        foreach (var held in _abilityInstances)
            if (held.Instance == instance) return true;
        return false;
    }

    private protected Ability? First => _abilityInstances.Count > 0 ? _abilityInstances[0].Instance : null;

    private protected List<Ability> Instances() => [.. _instances];

    private bool PlayCutscene(BaseCutsceneData cutscene, Ability instance, BaseStats? target)
    {
        if (_cutsceneService.IsCutsceneActive) return false;
        _cutsceneService.TriggerCutscene(cutscene, () =>
        {
            if (!instance.IsDestroyed) ChannelAbility(instance, target);
        });
        return true;
    }

    private protected void RestartGlobalCooldown(float seconds) => _globalCooldownTimer.StartTimer(seconds);

    protected override void OnCreated() => _componentCache = EntityComponentCache.CreateCache(this);

    protected override void OnFrame()
    {
        _globalCooldownTimer.Update(1);
        foreach (var instance in _instances)
            if (instance.NeedsFrames && !instance.IsDestroyed) instance.Update();
    }

    protected override void OnDestroyed()
    {
        foreach (var held in _abilityInstances) held.Instance.Destroy();
        _abilityInstances.Clear();
        _instances = [];
    }

    private sealed class Held(Ability asset, Ability instance)
    {
        public Ability Asset => asset;
        public Ability Instance => instance;

        /// <summary>How many sources have added this ability.</summary>
        public int RefCount = 1;
    }
}
