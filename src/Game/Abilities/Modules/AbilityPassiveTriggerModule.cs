using Engine.Content;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Watches a fight and sets off its ability, if that is ready.</summary>
public abstract class AbilityPassiveTriggerModule : AbilityModule
{
    /// <summary>Chance that the trigger casts the passive, from 0 to 1.</summary>
    [Authored(Min = 0, Max = 1)] private float _triggerChance = 1;

    private readonly CurrentValue<Unit> _triggered = new(Unit.Default);

    public override ModuleLimitation Limitation => ModuleLimitation.PassiveSpecific;

    /// <summary>Tells of each firing, also when the ability was not ready.</summary>
    public Observable<Unit> ObserveTrigger => _triggered;

    /// <summary>A condition wraps this trigger and passes its signals on, so it never starts the ability by itself.</summary>
    internal bool IsDecorated { get; set; }

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        if (IsDecorated) return;
        foreach (var signal in GetObservables()) Keep(signal.Subscribe(_ => Trigger()));
    }

    /// <summary>The signals that fire the trigger.</summary>
    public abstract IEnumerable<Observable<Unit>> GetObservables();

    public override void Activate(BaseStats[] targets)
    {
    }

    private protected bool IsLucky() => GameRandom.Between(0, 1) <= _triggerChance;

    private protected void Answer()
    {
        if (IsDecorated) return;
        _triggered.Publish(Unit.Default);
        BaseAbility.TryToStartChanneling(BaseAbility.State.Target);
    }

    private void Trigger()
    {
        if (IsLucky()) Answer();
    }
}
