using Talvik.Common.Data;
using Talvik.Roster;

namespace Talvik.StatusEffects;

/// <summary>All status-effect combos.</summary>
public sealed class StatusEffectComboDatabase : Database<StatusEffectCombo>
{
    /// <summary>The first combo that a hit sets off on whoever has these status effects. It uses no memory.</summary>
    /// <param name="type">The clique of the hit. None finds what a dizzy target sets off.</param>
    /// <param name="justAdded">By the hit itself, which does not count.</param>
    public StatusEffectCombo? Find(ElementalType? type, EntityStatusEffects? effects, StatusEffect? justAdded = null)
    {
        if (effects is not { ActiveEffectInstancesValue.Count: > 0 }) return null;
        foreach (var combo in _contents)
            if (combo.RequiredElementalType == type && combo.RequiredStatusEffect is { } needed
                && effects.CountStatusEffectInstances(needed) > (justAdded == needed ? 1 : 0))
                return combo;
        return null;
    }
}
