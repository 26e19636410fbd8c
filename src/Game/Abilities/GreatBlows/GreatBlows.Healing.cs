using Engine.Loop;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

// Some are stopped by healing whom they are aimed at.
public static partial class GreatBlows
{
    /// <summary>Seconds for which friends keep their word. By then also those have helped whom a healer has sent.</summary>
    private const float KeepWord = 2.5f;

    /// <summary>
    /// Whether players were told to heal this hero, or have just done so: what helps friends goes there first, however hurt others are. It is asked
    /// in every frame and uses no memory.
    /// </summary>
    internal static bool AwaitsHealing(BaseStats hero, Ability ability, CombatService combat)
    {
        if ((ability.TargetType & AbilityTargetType.Ally) == 0
            || !ability.OnCastModules.Exists(static module => module is AbilityHealingModule or AbilityShieldModule)) return false;
        if (GameTime.Seconds < hero.HelpedFirstUntil) return true;
        if (ability.AbilitySource.Character == null) return false;
        foreach (var foe in combat.ActiveEnemies)
            if (FindSoonest(foe) is { } blow && FindPrey(blow) == hero) return true;
        return false;
    }

    /// <summary>
    /// Somebody was pressed for whoever this blow is aimed at. It is dropped at once, and their healing, which comes a moment later, still goes
    /// there.
    /// </summary>
    internal static void PromiseHealing(Ability blow) => FindPrey(blow)?.HelpedFirstUntil = GameTime.Seconds + KeepWord;

    /// <summary>
    /// Whom players save if they press this now: heroes who are to be healed against a great blow, those whom one has left next to nothing, and the
    /// weakest whose bar is red.
    /// </summary>
    internal static BaseStats[] FindSaved(Ability help, CombatService combat, Character[] heroes)
    {
        var called = FindWoundUp(combat).Where(blow => FindUse(help, blow) == BlowAnswer.Heal)
            .Select(FindPrey).OfType<BaseStats>();
        BaseStats[] low = [.. heroes.Select(static hero => hero.Stats).Where(static hero => hero.NeedsHelp).OrderBy(static hero => hero.HealthShare)];
        return [.. called.Union(low.Where((hero, place) => (place == 0 || hero.Clings) && Saves(help, hero)))];
    }

    /// <summary>Whether some hero has a card ready that saves this one.</summary>
    internal static bool CanBeSaved(BaseStats hero, Character[] heroes) =>
        Array.Exists(heroes, other => other.ReadyCard is { } card && card.CanCast(target: null) && Saves(card, hero));

    /// <summary>Each card of a healer does, however slowly it works.</summary>
    private static bool Saves(Ability help, BaseStats hero) => IsOfHealer(help) || Rescue.Helps(help, hero);

    /// <summary>Players have pressed it.</summary>
    internal static void Save(BaseStats[] heroes)
    {
        foreach (var hero in heroes)
        {
            hero.HelpedFirstUntil = GameTime.Seconds + KeepWord;
            hero.Save();
        }
    }

    /// <summary>Whether healing this hero answers it, or would if it asked for that.</summary>
    internal static bool Threatens(Ability blow, BaseStats hero) =>
        blow.AimedAt == hero || (EndsByHealing(blow) && !IsAfterOne(blow) && hero.IsPlayer());

    /// <summary>Whether the ring of some great blow will hit this hero as they stand. It is asked in every frame and uses no memory.</summary>
    public static bool IsThreatened(BaseStats hero, CombatService combat)
    {
        foreach (var foe in combat.ActiveEnemies)
            if (FindSoonest(foe) is { } blow)
                foreach (var ring in blow.Rings)
                    if (ring.Marks(hero)) return true;
        return false;
    }

    /// <summary>Each card of a healer does it, however slowly it works.</summary>
    internal static bool IsHealing(Ability answer, Ability blow) => answer.AbilitySource.Character is { } hero ? CallTo(hero, blow) == BlowAnswer.Heal
        : CallOf(blow) is BlowAnswer.Heal or BlowAnswer.Either && Rescue.Heals(answer, hurt => Threatens(blow, hurt));
}
