using Engine.Streams;
using R3;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>The abilities of a fighter. A stunned or dead fighter cannot cast.</summary>
public sealed class AbilitySet : AbstractAbilitySet
{
    private readonly CurrentValue<Unit> _actionListChanged = new(Unit.Default);
    private List<Ability> _actionList = [];
    private BaseStats? _stats;
    private Character? _character;
    private EntityAnimationsHandler? _animationsHandler;
    private bool _stunned;

    public override EntityAnimationsHandler? AnimationsHandler => _animationsHandler;
    public override BaseStats? Stats => _stats ??= ComponentCache.GetCachedComponent<BaseStats>();

    /// <summary>None for foes and summoned entities.</summary>
    public override Character? Character => _character ??= ComponentCache.GetCachedComponent<Character>();

    /// <summary>The abilities that the owner casts by choice, in the authored order: the basic attack comes first.</summary>
    public IReadOnlyList<Ability> ActionList => _actionList;

    /// <summary>A new list of all instances that the set holds.</summary>
    public List<Ability> Abilities => Instances();

    /// <summary>What a press on the hero's card casts: a full supercharge takes the place of the usual ability.</summary>
    public Ability? Card => Supercharge is { ChargeModule: AbilitySuperchargeModule { Progress: >= 1 } } charged ? charged : UsualCard;

    /// <summary>What the card casts while no supercharge is full.</summary>
    public Ability? UsualCard => Find(static ability => ability.Type.IsUsualCard());

    public Ability? Supercharge => Find(static ability => ability.Type == AbilityType.SuperchargeAbility);

    public Observable<List<Ability>> ObserveActionList() => _actionListChanged.Select(_ => _actionList);

    /// <summary>Replaces the list. An instance that only the old list held is made anew, also when the new list names it.</summary>
    public void SetActionList(IEnumerable<Ability?> assets)
    {
        foreach (var instance in _actionList) RemoveAbility(instance);
        _actionList = [.. assets.OfType<Ability>().Select(AddAbility)];
        _actionListChanged.Publish(Unit.Default);
    }

    public override AbilityAvailabilityState CanCast(Ability instance)
    {
        if (_cutsceneService.IsCutsceneActive || !Holds(instance)) return AbilityAvailabilityState.CannotCastOther;
        if (Stats is { IsDead: true } && !instance.CanCastOnDeath) return AbilityAvailabilityState.CharacterIsDead;
        if (!instance.IsAffordable) return AbilityAvailabilityState.NotEnoughMana;
        if (Disables(instance)) return AbilityAvailabilityState.AbilityDisabled;
        if (IsCasting()) return AbilityAvailabilityState.ThisAbilityIsCasting;
        if (instance.TargetModule.CheckForTarget() == null) return AbilityAvailabilityState.NoTargetsInRange;
        return instance.AbilityAvailabilityState;
    }

    /// <param name="cancelledByDeath">Spares what the dead can cast.</param>
    public void CancelAbilities(bool cancelledByDeath)
    {
        foreach (var instance in Instances())
            if (!cancelledByDeath || !instance.CanCastOnDeath) instance.Cancel();
        ClearGlobalCooldown();
    }

    /// <summary>Cancels the basic attack and starts a global cooldown of so many seconds.</summary>
    public void CancelAutoAttack(float newGlobalCooldown)
    {
        First?.Cancel();
        RestartGlobalCooldown(newGlobalCooldown);
    }

    public bool IsCastingAutoAttack() => First?.State.Phase == AbilityPhase.Casting;

    /// <summary>Death alone does not forbid what the dead can cast.</summary>
    internal override bool Disables(Ability ability) => AbilitiesDisabled && (_stunned || !ability.CanCastOnDeath);

    protected override void OnStarted()
    {
        _animationsHandler = ComponentCache.GetCachedComponent<EntityAnimationsHandler>();
        if (Stats is not { } stats) return;
        var stuns = stats.ObservableStatValue(Stat.Stun);
        Keep(stuns.CombineLatest(stats.ObserveIsDead(), static (stun, dead) => (Stunned: stun > 0, Dead: dead)).Subscribe(state =>
        {
            _stunned = state.Stunned;
            AbilitiesDisabled = state.Stunned || state.Dead;
            if (AbilitiesDisabled) CancelAbilities(state.Dead);
        }));
        Keep(stats.ObservableStatValue(Stat.AbilityCooldownSpeed).Subscribe(speed =>
        {
            foreach (var instance in Instances()) instance.SetCooldownSpeed(speed);
        }));
        Keep(stats.ObserveIsDead().Where(static dead => dead).Subscribe(_ =>
        {
            foreach (var instance in Instances())
                if (!instance.PersistAfterDeath) instance.Cancel();
        }));
    }
}
