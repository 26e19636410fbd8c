using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Whom a card would surely fell: counted by its weakest strike, and without luck.</summary>
public static class Finish
{
    /// <summary>Whether it is strong enough to fell this foe. It is asked often and uses no memory.</summary>
    /// <param name="before">How many others it strikes first: it may grow weaker by them.</param>
    public static bool Fells(Ability card, BaseStats foe, int before = 0)
    {
        if ((card.TargetType & AbilityTargetType.Enemy) == 0 || foe.IsThing || foe.Shield > 0) return false;
        float harm = 0;
        foreach (var module in card.OnCastModules) harm += module.LeastHarmTo(foe, before);
        foreach (var module in card.OnHitModules) harm += module.LeastHarmTo(foe, before);
        return foe.FallsTo(harm);
    }

    /// <summary>All who would fall if it were aimed at this foe now, who comes first. None if it doesn't reach that one.</summary>
    public static List<BaseStats> FindFallen(Ability card, BaseStats foe, CombatService combat)
    {
        var struck = card.TargetModule.GetTargets(foe);
        if (Array.IndexOf(struck, foe) < 0) return [];
        int before = 0;
        List<BaseStats> fallen = [];
        foreach (var other in combat.ActiveEnemies.OrderBy(other => other != foe))
            if ((Array.IndexOf(struck, other) >= 0 || GreatBlows.IsBeside(foe, other, card)) && Fells(card, other, before++)) fallen.Add(other);
        return fallen.Contains(foe) ? fallen : [];
    }
}
