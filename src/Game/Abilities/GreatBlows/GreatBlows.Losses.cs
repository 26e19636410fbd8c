using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

// What a great blow will cost whom, told before it lands.
public static partial class GreatBlows
{
    /// <summary>Whether it would hit this hero if it came now.</summary>
    internal static bool WillStrike(Ability blow, BaseStats hero) => !hero.IsDead
        && (blow.Rings.Count == 0 ? blow.AimedAt == hero : blow.Rings.Exists(ring => ring.FindStruck().Contains(hero)));

    /// <summary>Of all whom foes strike at once only the first falls, and players see on the bars who that is.</summary>
    internal static BaseStats[] WorstOffFirst(BaseStats[] struck) =>
        struck.Length > 1 && struck[0].IsPlayer() ? [.. struck.OrderBy(static hero => hero.HealthShare)] : struck;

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
    /// The share of full health that it would take from this hero, leaving out chance. Where several of its rings lie under them, each takes a part
    /// of what the one before has left, and only the first ones find a shield.
    /// </summary>
    internal static float ForeseeLoss(Ability blow, BaseStats hero)
    {
        if (blow.AbilitySource.Stats is not { } foe || hero.IsDead) return 0;
        float harm = blow.OnCastModules.Concat(blow.OnHitModules).Sum(module => module.HarmTo(hero));
        int rings = Math.Max(1, blow.Rings.Count(ring => !ring.IsOver && ring.Marks(hero)));
        float all = 0, shield = hero.Shield, apart = (blow.BaseModule as AbilityMultiCastBaseModule)?.TimeBetweenCasts ?? 0;
        for (int i = 0; i < rings && all < hero.HealthShare; i++)
        {
            float part = harm * (1 - all / hero.HealthShare);
            all += hero.ForeseeLoss(part, shield, foe, blow, blow.RemainingCharge + i * apart);
            shield = MathF.Max(0, shield - part);
        }
        if (all > 0 && hero.IsTakenBy(blow)) return hero.HealthShare;
        return hero.IsSparedBy(foe, blow) ? MathF.Min(all, hero.HealthShare - CombatService.Sliver) : all;
    }

    /// <summary>Whether it leaves something on heroes in place of taking health from them.</summary>
    internal static bool OnlyHinders(Ability blow)
    {
        if (!blow.TargetType.HasFlag(AbilityTargetType.Enemy)) return false;
        var modules = blow.OnCastModules.Concat(blow.OnHitModules);
        return !modules.Any(static module => module is AbilityDamageModule or AbilityFixedDamageModule)
            && modules.Any(static module => module.Leaves?.StatusEffect != null);
    }

    /// <summary>Whether it strikes only those who were told to answer it.</summary>
    internal static bool CallsByName(Ability ability) => ability.OnCastModules.Exists(static module => module is AbilityRollCallModule);

    /// <summary>What runs on a hero for as long as a foe waits for their own card. It is asked in every frame and uses no memory.</summary>
    public static StatusEffectInstance? FindCall(BaseStats hero)
    {
        if (hero.StatusEffects?.ActiveEffectInstancesValue is not { } running) return null;
        for (int i = 0; i < running.Count; i++)
            if (running[i].StatusEffect.CallsHero) return running[i];
        return null;
    }

    /// <summary>Whether a foe waits for the card of any hero. Nobody else asks for anything meanwhile.</summary>
    public static bool IsAnyCalled(CombatService combat)
    {
        foreach (var hero in combat.Heroes)
            if (FindCall(hero.Stats) != null) return true;
        return false;
    }

    /// <summary>The share of full health that keeping that card will cost. It uses no memory either.</summary>
    internal static float ForeseeSilence(BaseStats hero)
    {
        if (FindCall(hero) is not { Source: AbilityModule { BaseAbility: { AbilitySource.Stats: { } foe } call } } running) return 0;
        float harm = 0;
        foreach (var module in call.OnHitModules) harm += module.HarmTo(hero);
        return hero.ForeseeLoss(harm, hero.Shield, foe, call, running.DurationLeft);
    }
}
