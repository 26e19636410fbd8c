using Engine.Loop;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Fight;

// Nobody loses half of the squad in a moment: great blows fell heroes one by one. Plain hits still end whoever gets no help.
public sealed partial class CombatService
{
    /// <summary>Seconds after a hero's fall in which great blows fell no other. Two great blows that come as a pair are one to players.</summary>
    private const float BetweenFalls = 2.4f;

    /// <summary>The share of health that others are left with then.</summary>
    internal const float Sliver = 0.08f;

    /// <summary>The share of health below which a single blow of a great boss may fell a hero.</summary>
    internal const float BadlyHurt = 1 / 3f;

    private double _lastFall = double.NegativeInfinity;

    /// <summary>Whether a hero has fallen to one so short a time before that no other will, now or in so many seconds.</summary>
    internal bool SparesHeroes(float seconds = 0) => GameTime.Seconds + seconds < _lastFall + BetweenFalls;

    /// <summary>
    /// Whether one of a boss's last blows takes this hero if nobody does what it asks for: the worst hurt of all, so that such a mistake is
    /// remembered. Never the last one who can answer it when it comes again. It is asked in every frame and uses no memory.
    /// </summary>
    internal bool IsTaken(BaseStats hero, Ability? blow)
    {
        if (blow == null || !LastStand.TakesSomebody(blow)) return false;
        if (SparesHeroes(blow.Phase == AbilityPhase.Casting ? blow.RemainingCharge : 0)) return false;
        Character? worst = null;
        foreach (var member in Heroes)
            if (!member.Stats.IsDead && !(worst?.Stats.HealthShare <= member.Stats.HealthShare) && GreatBlows.CanDoWithout(member, blow, Heroes))
                worst = member;
        return worst?.Stats == hero;
    }

    /// <summary>The share of full health that a great blow takes from this hero, of what it would.</summary>
    /// <param name="isSpared">Whether it fells them in no case.</param>
    internal float LeaveStanding(BaseStats hero, float share, bool isSpared)
    {
        if (share < hero.HealthShare) return share;
        if (isSpared || SparesHeroes()) return MathF.Max(0, hero.HealthShare - Sliver);
        _lastFall = GameTime.Seconds;
        return share;
    }
}
