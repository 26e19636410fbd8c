using Talvik.Abilities;
using Talvik.Common.Data;
using Talvik.Roster;

namespace Talvik.StatusEffects;

/// <summary>All status-effect combos.</summary>
public sealed class StatusEffectComboDatabase : Database<StatusEffectCombo>
{
    /// <summary>The first combo that a hit sets off on whoever has these status effects. It uses no memory.</summary>
    /// <param name="type">The clique of the hit. None finds what a dizzy target sets off.</param>
    /// <param name="justAdded">By the hit itself, which does not count.</param>
    /// <param name="by">
    /// The card that makes the target dizzy. What it has left there itself does not count: several strikes in a row would each burst.
    /// </param>
    public StatusEffectCombo? Find(ElementalType? type, EntityStatusEffects? effects, StatusEffect? justAdded = null, Ability? by = null)
    {
        if (effects is not { ActiveEffectInstancesValue.Count: > 0 }) return null;
        foreach (var combo in _contents)
            if (combo.RequiredElementalType == type && combo.RequiredStatusEffect is { } needed
                && Count(effects, needed, by) > (justAdded == needed ? 1 : 0))
                return combo;
        return null;
    }

    /// <summary>The combo that this card prepares: what it leaves on foes bursts when another one makes them dizzy. It uses no memory.</summary>
    public StatusEffectCombo? FindPrepared(Ability card)
    {
        foreach (var combo in _contents)
            if (combo is { RequiredElementalType: null, RequiredStatusEffect: { } cover }
                && (IsLeftBy(card.OnCastModules, cover) || IsLeftBy(card.OnHitModules, cover))) return combo;
        return null;
    }

    private static bool IsLeftBy(List<AbilityModule> modules, StatusEffect effect)
    {
        foreach (var module in modules)
            if (module.Leaves?.StatusEffect == effect) return true;
        return false;
    }

    private static int Count(EntityStatusEffects effects, StatusEffect needed, Ability? besides)
    {
        int count = 0;
        var all = effects.ActiveEffectInstancesValue;
        for (int i = 0; i < all.Count; i++)
        {
            var effect = all[i];
            bool isOwn = besides != null && (effect.Source as AbilityModule)?.BaseAbility == besides;
            if (effect.StatusEffect == needed && !isOwn) count++;
        }
        return count;
    }
}
