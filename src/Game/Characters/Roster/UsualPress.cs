using Talvik.Abilities;
using Talvik.Stats;

namespace Talvik.Roster;

/// <summary>
/// What one press of a card does in a usual fight to each of those whom it reaches, with all that it throws: players compare that with one bar, and
/// with the number of a press that has reached only one.
/// </summary>
internal static class UsualPress
{
    private const int Foes = 3, Friends = 5;

    /// <summary>
    /// Nothing for cards that neither strike nor heal, nor for those of tanks, which are there to stop and to burst, nor for a healer's blows.
    /// </summary>
    /// <param name="defence">Of a usual foe.</param>
    public static AbilityEffectModel? Tell(float defence, Ability? card, CharacterConfig hero, CharacterState state)
    {
        if (card == null || hero.StatsConfig is not { } stats || (hero.Role == CharacterRole.Tank && card.Type.IsUsualCard())) return null;
        var single = CharacterService.GetAbilityEffectString(defence, card, stats, state);
        if (single?.EffectType == AbilityEffectType.Damage)
        {
            if (hero.Role == CharacterRole.Healer && card.Type.IsUsualCard()) return null; // a splash is not what a healer is chosen for
            var (hits, reached) = CountHits(card);
            return single with { EffectValue = single.EffectValue * hits / reached, IsForEach = reached > 1 };
        }
        float healing = (single?.EffectValue ?? 0) * CountHeals(card)
            + ShareHealed(card) * stats.GetStatValue(Stat.MaxHealth, state.Rank, state.Level);
        return healing > 0 ? new(AbilityEffectType.Healing, healing) { IsForEach = card.TargetModule.CountReached(Friends) > 1 } : null;
    }

    private static (float Hits, int Reached) CountHits(Ability card)
    {
        int reached = card.TargetModule.CountReached(Foes);
        int casts = card.BaseModule is AbilityMultiCastBaseModule { CastAmount: var amount } ? amount : 1;
        var modules = card.OnHitModules.Concat(card.OnCastModules).ToList();
        float leaps = modules.OfType<AbilityChainDamageModule>()
            .Sum(static chain => chain.TargetResult.DamageMultiplier + (Foes - 1) * chain.AncillaryResult.DamageMultiplier);
        return (casts * (reached + leaps / modules.OfType<AbilityDamageModule>().First().DamageMultplier), leaps > 0 ? Foes : reached);
    }

    private static int CountHeals(Ability card) => card.OnCastModules.OfType<AbilityStatBasedHealOverTimeModule>().FirstOrDefault()?.Heals ?? 1;

    /// <summary>Told for a friend who has as much health as the healer.</summary>
    private static float ShareHealed(Ability card) => card.OnCastModules.OfType<AbilityHealModule>().Sum(static heal => heal.Share);
}
