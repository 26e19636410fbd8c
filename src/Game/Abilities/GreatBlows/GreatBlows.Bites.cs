using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

// Great bosses last long, and players are to see on the bar that they are getting somewhere.
public static partial class GreatBlows
{
    /// <summary>The power of a blow's strength that is felt by a great boss: a stronger one takes more, but not as much more.</summary>
    private const float Felt = 0.25f;

    /// <summary>What an earned blow does to a great boss, however long that lasts: players have earned one that is seen on its bar.</summary>
    /// <param name="harm">Before defence, to one that lasts no longer than usual.</param>
    /// <param name="share">Of its full health. From there on a blow is left as it is, and weaker ones come near it.</param>
    internal static float Deepen(BaseStats boss, float harm, float share)
    {
        float deep = share * HarmToTakeAll(boss);
        harm *= boss.Endurance;
        return MathF.Max(harm, deep * MathF.Pow(harm / deep, Felt));
    }

    /// <summary>Before defence.</summary>
    internal static float HarmToTakeAll(BaseStats target) => target.GetMaxHealth() * (100 + target.GetStatValue(Stat.Defense)) / 100;

    /// <summary>
    /// Each right answer costs a great boss a piece of its health, whoever of its friends had asked. In its storm they cost it more than that. It
    /// begins no new part of its fight, and ends none: that is for cards.
    /// </summary>
    /// <param name="answer">The card that was one: players read beside its name what it was good for.</param>
    internal static void BiteBoss(CombatService combat, Ability? answer)
    {
        if (Array.Find(combat.ActiveEnemies, static foe => !foe.IsDead && EnemyConfig.Of(foe) is { IsBoss: true }) is not { } boss) return;
        float bite = MathF.Min(combat.Bite, boss.HealthShare - MathF.Max(boss.Held, boss.LeftToCards));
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
