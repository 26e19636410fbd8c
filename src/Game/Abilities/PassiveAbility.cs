using Engine.Content;

namespace Talvik.Abilities;

/// <summary>An ability that casts itself when its trigger fires.</summary>
public sealed class PassiveAbility : Ability
{
    /// <summary>Decides when the passive is cast.</summary>
    [Authored] private AbilityPassiveTriggerModule? _passiveModule;

    public AbilityPassiveTriggerModule? PassiveTriggerModule { get => _passiveModule; set => _passiveModule = value; }

    private protected override AbilityModule? SpecialModule
    {
        get => _passiveModule;
        set => _passiveModule = (AbilityPassiveTriggerModule?)value;
    }
}
