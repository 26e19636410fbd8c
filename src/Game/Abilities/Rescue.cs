using Engine.Loop;

namespace Talvik.Abilities;

/// <summary>What heals heroes who need help.</summary>
public static class Rescue
{
    /// <summary>Seconds that a healing has to work before another one is asked for.</summary>
    private const float Works = 2;

    /// <summary>Whether this ability would heal one of them.</summary>
    public static bool Helps(Ability ability) => Heals(ability)
        && GreatBlows.HealingOf(ability).Any(static heal => Array.Exists(heal.FindTargets(), static hero => hero.NeedsHelp));

    /// <summary>Whether somebody of this set has just done what they can.</summary>
    public static bool IsUnderway(AbstractAbilitySet helpers) =>
        helpers.Has(static ability => ability.BegunAt > GameTime.Seconds - Works && Heals(ability));

    private static bool Heals(Ability ability) =>
        ability.Type.IsCard() && GreatBlows.HealingOf(ability).Any();
}
