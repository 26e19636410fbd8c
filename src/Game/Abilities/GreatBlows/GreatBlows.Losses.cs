using Talvik.Stats;

namespace Talvik.Abilities;

// What a great blow will cost whom, told before it lands.
public static partial class GreatBlows
{
    /// <summary>Whether it would hit this hero if it came now.</summary>
    internal static bool WillStrike(Ability blow, BaseStats hero) => !hero.IsDead
        && (blow.Rings.Count == 0 ? blow.AimedAt == hero : blow.Rings.Exists(ring => ring.FindStruck().Contains(hero)));

    /// <summary>The share of full health that it would take from this hero, leaving out chance.</summary>
    internal static float ForeseeLoss(Ability blow, BaseStats hero) => blow.AbilitySource.Stats is { } foe
        ? hero.ForeseeLoss(blow.OnCastModules.Concat(blow.OnHitModules).Sum(module => module.HarmTo(hero)), foe, blow.RemainingCharge) : 0;
}
