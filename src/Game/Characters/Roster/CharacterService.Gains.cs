using Talvik.Abilities;
using Talvik.Stats;

namespace Talvik.Roster;

// What a level or a rank is worth in a fight.
public sealed partial class CharacterService
{
    /// <summary>The share by which something has to grow so that players notice it.</summary>
    private const float Noticed = 0.12f;

    /// <summary>The first later level that has cards back sooner. None if the present rank does not reach such a level.</summary>
    private static string? TellFasterCard(CharacterConfig character, StatsConfig stats, CharacterState after)
    {
        int top = Math.Min(LevelCap(character, after.Rank), MaxLevel(character));
        for (int level = after.Level + 1; level <= top; level++)
            if (Speed(level) > Speed(after.Level)) return $"Level {level + 1}: a faster card";
        return null;

        float Speed(int level) => stats.GetStatValue(Stat.AbilityCooldownSpeed, after.Rank, level);
    }

    /// <summary>What the next level brings. If that is little, the second line says which one brings more.</summary>
    private string TellNextLevel(CharacterConfig character, CharacterState state)
    {
        var after = state with { Level = state.Level + 1 };
        var gain = FindGain(character, state, after);
        return gain.Share < Noticed && character.StatsConfig is { } stats && TellFasterCard(character, stats, after) is { } goal
            ? $"{gain.What}\n{goal}" : gain.ToString();
    }

    /// <summary>
    /// What growing changes most in a fight: how fast the card is, else how much a tank bears, else what the card does, else the hero's health or
    /// plain hits. Healers who strike with their card heal by another deed.
    /// </summary>
    private GrowthGain FindGain(CharacterConfig character, CharacterState before, CharacterState after)
    {
        if (character.StatsConfig is not { } stats) return new("", "", 1);
        float pace = Gain(Stat.AbilityCooldownSpeed), health = Gain(Stat.MaxHealth);
        var card = character.Attacks.FirstOrDefault(static own => own.Type.IsUsualCard());
        if (pace > 0)
        {
            if (card?.ChargeModule is not AbilityChargeDurationModule { RecastTime: var time }) return new($"+{pace * 100:0}% card speed", "", 1);
            float sooner = time / ValueOf(Stat.AbilityCooldownSpeed, before) - time / ValueOf(Stat.AbilityCooldownSpeed, after);
            return new($"\"{card.Name}\" back\n{sooner:0.#} s sooner", "", 1);
        }
        bool isTank = character.Role == CharacterRole.Tank;
        if (character.Role == CharacterRole.Healer)
            card = character.Attacks.Find(own => Effect(own, after)?.EffectType == AbilityEffectType.Healing) ?? card;
        if (!(isTank && health >= 1) && card != null && Effect(card, after) is { } effect && Effect(card, before)!.EffectValue is var usual
            && MathF.Round(effect.EffectValue) - MathF.Round(usual) is >= 1 and var more)
        {
            float share = effect.EffectValue / usual - 1;
            // Their page names no damage to which a number could be added.
            if (isTank) return new($"\"{card.Name}\" hits\n{100 * share:0}% harder", "", share);
            return effect.EffectType == AbilityEffectType.Healing
                ? new($"+{more:0} healing", $"heals {100 * share:0}% more", share) : new($"+{more:0} damage", $"hits {100 * share:0}% harder", share);
        }
        if (health < 1) // a card that only protects
            return new($"+{100 * Gain(Stat.Attack) / ValueOf(Stat.Attack, before):0}% damage\nby plain hits", "", 1);
        float tougher = Bears(after) / Bears(before) - 1;
        return new($"+{health:0} health", $"survives {100 * tougher:0}% more hits", tougher)
        {
            Cause = Gain(Stat.Defense) > 0 ? "toughness" : null,
        };

        float ValueOf(Stat stat, CharacterState state) => stats.GetStatValue(stat, state.Rank, state.Level);
        float Gain(Stat stat) => ValueOf(stat, after) - ValueOf(stat, before);
        float Bears(CharacterState state) => ValueOf(Stat.MaxHealth, state) * (100 + ValueOf(Stat.Defense, state));
        AbilityEffectModel? Effect(Ability card, CharacterState state) => isTank
            ? GetAbilityEffectString(_usualDefence, card, stats, state) : UsualPress.Tell(_usualDefence, card, character, state);
    }

    /// <param name="Notice">What players will notice of it. Empty if that is said already.</param>
    /// <param name="Share">By how much it grows.</param>
    private readonly record struct GrowthGain(string What, string Notice, float Share)
    {
        /// <summary>Stands before the notice where the number alone would not explain it.</summary>
        public string? Cause { get; init; }

        public override string ToString() => Notice.Length > 0 ? $"{Cause ?? What}:\n{Notice}" : What;
    }
}
