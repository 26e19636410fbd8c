using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Abilities;

/// <summary>A moment of a fight in which a summon is worth most.</summary>
[Flags]
public enum SummonMoment
{
    None = 0,

    /// <summary>A great blow comes, and no hero has a card that could still stop it.</summary>
    UnstoppableBlow = 1,

    /// <summary>Two heroes or more need help.</summary>
    ManyWounded = 2,

    /// <summary>No hero has a card that can be used soon.</summary>
    SpentCards = 4,
}

/// <summary>Tells whether such a moment has come.</summary>
public static class SummonMoments
{
    private const int Many = 2;

    /// <summary>Seconds for which all cards have to recharge, or the player had better wait for one of them.</summary>
    private const float Long = 2;

    /// <summary>Whether this is the moment to call. It is asked often, so it uses no memory while nothing great is wound up.</summary>
    public static bool IsNow(SummonMoment best, CombatService combat, Character[] heroes) =>
        (best.HasFlag(SummonMoment.ManyWounded) && AreManyWounded(heroes))
        || (best.HasFlag(SummonMoment.SpentCards) && AreCardsSpent(heroes))
        || (best.HasFlag(SummonMoment.UnstoppableBlow) && GreatBlows.IsAnyWoundUp(combat)
            && GreatBlows.FindWoundUp(combat).Any(blow => GreatBlows.IsHopeless(blow, heroes)));

    private static bool AreManyWounded(Character[] heroes)
    {
        int wounded = 0;
        foreach (var hero in heroes)
            if (hero.Stats.NeedsHelp) wounded++;
        return wounded >= Many;
    }

    private static bool AreCardsSpent(Character[] heroes)
    {
        foreach (var hero in heroes)
            if (!hero.Stats.IsDead && hero.AbilitySet.Card is { } card && (card.Phase != AbilityPhase.Cooldown || card.RemainingCharge < Long))
                return false;
        return true;
    }
}
