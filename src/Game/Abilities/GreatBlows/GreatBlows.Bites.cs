using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

// Great bosses last long, and players are to see on the bar that they are getting somewhere.
public static partial class GreatBlows
{
    /// <summary>The share of its full health that each right answer costs a great boss, whatever else comes of it.</summary>
    private const float Bite = 0.025f;

    /// <summary>
    /// Whoever of its friends had asked. In its storm answers cost it more than that. It begins no new part of its fight, and ends none: that is
    /// for cards.
    /// </summary>
    /// <param name="answer">The card that was one: players read beside its name what it was good for.</param>
    internal static void BiteBoss(CombatService combat, Ability? answer)
    {
        if (Array.Find(combat.ActiveEnemies, static foe => !foe.IsDead && EnemyConfig.Of(foe) is { IsBoss: true }) is not { } boss) return;
        float bite = MathF.Min(Bite, boss.HealthShare - MathF.Max(boss.Held, boss.LeftToCards));
        if (bite > 0) Bites(boss, bite, answer);
    }

    /// <param name="share">Of its full health.</param>
    internal static void Bites(BaseStats boss, float share, Ability? answer) => boss.ModifyHealth(
        new HealthChangedSource(entity: null, -share * boss.GetMaxHealth()) { Ability = answer, IgnoreEvasion = true, IgnoreDefence = true });

    /// <summary>The card that players have pressed last since this blow began.</summary>
    internal static Ability? FindAnswer(Ability blow, Party? party) => party?.Members
        .SelectMany(static hero => new[] { hero.AbilitySet.UsualCard, hero.AbilitySet.Supercharge }).OfType<Ability>()
        .Where(card => card.BegunAt > blow.BegunAt).MaxBy(static card => card.BegunAt);
}
