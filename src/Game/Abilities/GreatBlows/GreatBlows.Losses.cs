using Talvik.Stats;

namespace Talvik.Abilities;

// What a great blow will cost whom, told before it lands.
public static partial class GreatBlows
{
    /// <summary>Whether it would hit this hero if it came now.</summary>
    internal static bool WillStrike(Ability blow, BaseStats hero) => !hero.IsDead
        && (blow.Rings.Count == 0 ? blow.AimedAt == hero : blow.Rings.Exists(ring => ring.FindStruck().Contains(hero)));

    /// <summary>
    /// Whether the latest great blow of this foe comes or came beside one that asked for something else. Whoever lets both through is hit by both.
    /// </summary>
    internal static bool IsOneOfTwo(BaseStats foe)
    {
        foreach (var blow in TurnsOf(foe))
            if (blow.FindPartner() != null) return true;
        return false;
    }

    /// <summary>
    /// The share of full health that it would take from this hero, leaving out chance. Where several of its rings lie under them, each takes a part of
    /// what the one before has left.
    /// </summary>
    internal static float ForeseeLoss(Ability blow, BaseStats hero)
    {
        if (blow.AbilitySource.Stats is not { } foe || hero.IsDead) return 0;
        float once = hero.ForeseeLoss(blow.OnCastModules.Concat(blow.OnHitModules).Sum(module => module.HarmTo(hero)), foe, blow.RemainingCharge);
        int rings = blow.Rings.Count(ring => !ring.IsOver && ring.Marks(hero));
        return rings < 2 ? once : hero.HealthShare * (1 - MathF.Pow(MathF.Max(0, 1 - once / hero.HealthShare), rings));
    }
}
