using Engine.Loop;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Nothing hurts a great boss who has come down to a share of its health at which something new begins. But a card that was pressed before counts
/// whole, or players would lose their best one in the middle: it locks only when nothing is under way any more.
/// </summary>
internal sealed class CardsUnderWay(BaseStats boss, IPartyService partyService)
{
    /// <summary>Seconds from a cast until all that it has thrown has arrived.</summary>
    private const float Flight = 1;

    /// <summary>Seconds in which nobody can know yet that something new is due.</summary>
    private const float Blink = 0.5f;

    private double _lastFree = double.NegativeInfinity;

    /// <summary>Whether some hero's card has yet to strike. It is asked in every frame and uses no memory.</summary>
    public static bool Exist(Party? party, double pressedBefore = double.PositiveInfinity)
    {
        foreach (var hero in party?.Members ?? [])
            if (IsUnderWay(hero.AbilitySet.UsualCard, pressedBefore) || IsUnderWay(hero.AbilitySet.Supercharge, pressedBefore)) return true;
        return false;
    }

    private static bool IsUnderWay(Ability? card, double pressedBefore) =>
        card?.BegunAt < pressedBefore && (card.TargetType & AbilityTargetType.Enemy) != 0
        && (card.Phase is AbilityPhase.Casting or AbilityPhase.InProgress || GameTime.Seconds - card.FiredAt < Flight);

    /// <summary>The share of health that the boss keeps now.</summary>
    /// <param name="limit">At which something new begins. It is to be told in every frame.</param>
    /// <param name="least">What it keeps of that against cards.</param>
    /// <param name="isOpen">Whether players are told to strike it, and can. They do so before anything new begins.</param>
    public float Lower(float limit, float least, bool isOpen)
    {
        if (boss.HealthShare > limit || isOpen) _lastFree = GameTime.Seconds;
        return limit > least && (isOpen || Exist(partyService.LocalPlayerPartyValue, pressedBefore: _lastFree + Blink)) ? least : limit;
    }
}
