using Engine.Content;
using Talvik.Common.Objects;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>Takes status effects away, whoever they came from.</summary>
public sealed class AbilityRemoveStatusEffectModule : AbilityModule
{
    /// <summary>The status effects to remove. An empty list removes all.</summary>
    [Authored] private StatusEffect[] _statusEffects = [];

    public override void Activate(BaseStats[] targets)
    {
        foreach (var target in targets)
            if (target.Exists() && target.StatusEffects is { } effects) RemoveFrom(effects);
    }

    private void RemoveFrom(EntityStatusEffects effects)
    {
        if (_statusEffects.Length == 0) effects.RemoveAllStatusEffects();
        foreach (var effect in _statusEffects) effects.RemoveStatusEffect(effect);
    }
}
