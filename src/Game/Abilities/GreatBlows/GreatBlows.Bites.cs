using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Abilities;

// Great bosses last long, and players are to see on the bar that they are getting somewhere.
public static partial class GreatBlows
{
    /// <summary>The share of its full health that each right answer costs a great boss, whatever else comes of it.</summary>
    private const float Bite = 0.03f;

    /// <summary>
    /// Whoever of its friends had asked. In its storm answers cost it more than that. It begins no new part of its fight, and ends none: that is
    /// for cards.
    /// </summary>
    internal static void BiteBoss(CombatService combat)
    {
        if (Array.Find(combat.ActiveEnemies, static foe => !foe.IsDead && EnemyConfig.Of(foe) is { IsBoss: true }) is not { } boss) return;
        float bite = MathF.Min(Bite, boss.HealthShare - MathF.Max(boss.Held, boss.LeftToCards));
        if (bite > 0)
            boss.ModifyHealth(new HealthChangedSource(entity: null, -bite * boss.GetMaxHealth()) { IgnoreEvasion = true, IgnoreDefence = true });
    }
}
