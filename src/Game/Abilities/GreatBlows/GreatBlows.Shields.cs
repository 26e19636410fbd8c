using Talvik.Stats;

namespace Talvik.Abilities;

// Behind a shield nobody gets dizzy. A great blow from there is over as soon as the shield breaks.
public static partial class GreatBlows
{
    /// <summary>Whether it puts up a shield for its maker, which lasts as long as the blow is wound up.</summary>
    internal static bool PutsUpShield(Ability blow) => blow.OnChannelModules.Exists(static module => module is AbilityShieldModule);

    /// <summary>Whether nothing stops the great blow that this foe winds up until its shield is broken.</summary>
    internal static bool IsBarricaded(BaseStats foe) => IsCovered(foe) && WindsUp(foe);

    /// <summary>Whether a shield keeps this foe from getting dizzy. Those of most foes only keep off harm.</summary>
    private static bool IsCovered(BaseStats foe) => foe.Shield > 0 && BarricadeOf(foe) != null;

    private static Barricade? BarricadeOf(BaseStats foe) => foe.ComponentCache.GetCachedComponent<Barricade>();

    /// <summary>Has its maker let go of it, and of the shield from behind which it was to come.</summary>
    internal static void Drop(Ability blow)
    {
        var foe = blow.AbilitySource.Stats!;
        if (IsBarricaded(foe)) foe.ModifyShield(-foe.Shield);
        else blow.Cancel();
    }

    /// <summary>A card that was asked for breaks such a shield, however thick it is.</summary>
    internal static void BreakShield(BaseStats foe, Ability card)
    {
        if (card.Type.IsCard() && IsBarricaded(foe) && IsMeantFor(card, FindSoonest(foe)!)) foe.ModifyShield(-foe.Shield);
    }

    /// <summary>Whatever else strikes such a shield only wears it down: what asks for the player never settles itself.</summary>
    internal static float WearDownShield(BaseStats foe, float harm) => IsBarricaded(foe) ? MathF.Max(harm, -foe.Shield / 2) : harm;

    /// <summary>
    /// What its maker comes up with as soon as the shield of this blow is broken, if there is anything: then whoever breaks that had better not be
    /// the one who stops blows. It stands behind that blow in its maker's list, before the next shield.
    /// </summary>
    internal static AbilityGreatBlowChargeModule? FindFollower(Ability blow) => !PutsUpShield(blow) || blow.AbilitySource.Stats is not { } foe ? null
        : Of(foe).SkipWhile(other => other != blow).Skip(1).TakeWhile(static other => !PutsUpShield(other))
            .Select(static other => other.ChargeModule).OfType<AbilityGreatBlowChargeModule>()
            .FirstOrDefault(static other => other.FollowsShield);

    /// <summary>Whether it ends just now because that shield breaks.</summary>
    public static bool IsBreaking(Ability blow) => blow.AbilitySource.Stats is { } foe && BarricadeOf(foe) is { IsBreaking: true };

    /// <summary>Whether its maker drops it as soon as a card strikes them that is meant for it.</summary>
    internal static bool EndsByStrikes(Ability blow) => CallOf(blow) == BlowAnswer.Strike || IsBarricaded(blow.AbilitySource.Stats!);
}
