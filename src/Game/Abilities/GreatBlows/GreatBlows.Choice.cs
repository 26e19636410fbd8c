using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Abilities;

// Some take either of two answers: a tank's leaves their maker open, a healer's mends the whole squad. Neither is better than the other: that depends
// on how hurt everybody is, and on what else the squad needs its tank for. In a storm nobody stands open, so there a tank's shields the squad.
public static partial class GreatBlows
{
    /// <summary>The share of their health that everybody gets back who stands when a healer has answered.</summary>
    internal const float Mends = 0.15f;

    /// <summary>The shield that everybody who stands gets when a tank has answered one of a storm, as a share of their health.</summary>
    internal const float Guards = 0.15f;

    /// <summary>The share of health below which somebody is worth more than an opening, and below which the squad is as a whole.</summary>
    private const float WorthSaving = 0.5f, WorthMending = 0.75f;

    /// <summary>Whether players were free to choose, and have healed: then its maker does not stand open.</summary>
    public static bool WasHealedByChoice(Ability blow)
    {
        foreach (var module in blow.OnChannelModules)
            if (module is AbilityBlowAnswerModule { WasHealedByChoice: true }) return true;
        return false;
    }

    /// <summary>
    /// What this answer gives the squad beside what its card does at other times. None where players have no choice, or a foe stands open.
    /// </summary>
    public static string? GainOf(BlowAnswer answer, Ability blow) => CallOf(blow) != BlowAnswer.Either ? null
        : answer == BlowAnswer.Heal ? "Now heals all" : Storm.Has(blow) ? "Now shields all" : null;

    /// <summary>
    /// What is better about a blow that leaves it to the player: to heal if somebody looks bad or many are hurt, or if another foe asks for what only
    /// the tank can do, now or next, and to stop it otherwise.
    /// </summary>
    public static BlowAnswer FindBetter(Ability blow, CombatService combat)
    {
        if (IsWorthMending(combat.Heroes)) return BlowAnswer.Heal;
        foreach (var foe in combat.ActiveEnemies)
            if ((FindSoonest(foe) ?? FindForetold(foe)) is { } other && other != blow && CallOf(other) == BlowAnswer.Stop) return BlowAnswer.Heal;
        return BlowAnswer.Stop;
    }

    private static bool IsWorthMending(Character[] heroes)
    {
        float sum = 0;
        int standing = 0;
        foreach (var hero in heroes)
        {
            if (hero.Stats.IsDead) continue;
            if (hero.Stats.HealthShare < WorthSaving) return true;
            sum += hero.Stats.HealthShare;
            standing++;
        }
        return sum < WorthMending * standing;
    }

    /// <summary>
    /// Whether a friend has answered a blow that this hero would answer too, or had better do so and is ready. It is asked in every frame.
    /// </summary>
    internal static bool IsBetterLeftToFriend(Character hero, Character[] heroes, CombatService combat)
    {
        foreach (var foe in combat.ActiveEnemies)
        {
            if (FindSoonest(foe) is not { } blow || CallOf(blow) != BlowAnswer.Either || CallTo(hero, blow) is not { } own) continue;
            var better = FindBetter(blow, combat);
            if (own == better) continue;
            if (IsAnswered(blow, heroes)) return true;
            foreach (var friend in heroes)
                if (friend.ReadyCard != null && CallTo(friend, blow) == better) return true;
        }
        return false;
    }
}
