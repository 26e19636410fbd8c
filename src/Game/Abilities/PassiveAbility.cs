using Engine.Content;

namespace Talvik.Abilities;

/// <summary>An ability that answers to what happens in a fight, without being asked.</summary>
public sealed class PassiveAbility : Ability
{
    /// <summary>What sets it off.</summary>
    [Authored] private AbilityPassiveTriggerModule? _passiveModule;

    public AbilityPassiveTriggerModule? PassiveTriggerModule { get => _passiveModule; set => _passiveModule = value; }

    public override void InstantiateModules(Ability source)
    {
        base.InstantiateModules(source);
        _passiveModule = _passiveModule?.Copy();
    }

    /// <summary>The trigger comes last: it may go off at once.</summary>
    public override void Setup(AbstractAbilitySet source)
    {
        base.Setup(source);
        _passiveModule?.Setup(this);
    }

    public override void DestroyModules()
    {
        base.DestroyModules();
        _passiveModule?.Destroy();
    }
}
