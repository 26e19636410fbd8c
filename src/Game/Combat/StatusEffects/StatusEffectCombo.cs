using Engine.Content;
using Talvik.Roster;

namespace Talvik.StatusEffects;

// STAND-IN: a combo as the status effects define it
public sealed class StatusEffectCombo : Asset
{
    /// <summary>Of the blow that sets it off.</summary>
    [Authored] private ElementalType? _requiredElementalType;

    /// <summary>Under which the target must be.</summary>
    [Authored] private StatusEffect? _requiredStatusEffect;

    public ElementalType? RequiredElementalType => _requiredElementalType;
    public StatusEffect? RequiredStatusEffect => _requiredStatusEffect;
}
