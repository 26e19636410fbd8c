using Talvik.Abilities;

namespace Talvik.Roster;

/// <summary>
/// What one press of a card does in a usual fight, to everybody whom it reaches together. That is what players see there: nobody counts
/// what a single one of three foes loses to a single one of four fireworks.
/// </summary>
internal static class UsualPress
{
    private const int Foes = 3, Friends = 5;

    /// <summary>Nothing for cards that neither strike nor heal, nor for those of tanks, which are there to stop and to burst.</summary>
    /// <param name="defence">Of a usual foe.</param>
    public static AbilityEffectModel? Tell(float defence, Ability? card, CharacterConfig hero, CharacterState state)
    {
        if (card == null || hero.StatsConfig is not { } stats || (hero.Role == CharacterRole.Tank && card.Type.IsUsualCard())) return null;
        if (CharacterService.GetAbilityEffectString(defence, card, stats, state) is not { } single) return null;
        float times = single.EffectType == AbilityEffectType.Damage ? CountHits(card) : CountHeals(card);
        return single with { EffectValue = single.EffectValue * times };
    }

    private static float CountHits(Ability card)
    {
        int reached = card.TargetModule.CountReached(Foes);
        int casts = card.BaseModule is AbilityMultiCastBaseModule { CastAmount: var amount } ? amount : 1;
        var modules = card.OnHitModules.Concat(card.OnCastModules).ToList();
        float leaps = modules.OfType<AbilityChainDamageModule>()
            .Sum(static chain => chain.TargetResult.DamageMultiplier + (Foes - 1) * chain.AncillaryResult.DamageMultiplier);
        return casts * (reached + leaps / modules.OfType<AbilityDamageModule>().First().DamageMultplier);
    }

    private static int CountHeals(Ability card) => card.TargetModule.CountReached(Friends)
        * (card.OnHitModules.Concat(card.OnCastModules).OfType<AbilityStatBasedHealOverTimeModule>().FirstOrDefault()?.Heals ?? 1);
}
