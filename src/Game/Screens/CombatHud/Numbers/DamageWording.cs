using Engine.Painting.Text;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Presentation.Entities;
using Talvik.Roster;
using Talvik.Stats;
using static Talvik.Screens.CombatHud.DamageTextUI;

namespace Talvik.Screens.CombatHud;

/// <summary>How one blow or heal is written.</summary>
/// <param name="Motion">The animation that plays; without one there is nothing to write.</param>
/// <param name="Preset">Left out, it is the usual one.</param>
public readonly record struct DamageWording(string Text, string? Motion, Colour Colour, TextLook? Preset, FontWeight Style, int Size)
{
    /// <param name="isPlayer">The target is on the player's side.</param>
    public static DamageWording Of(HealthChangedEvent change, bool isPlayer, DamageDisplayConfig config, PowerBracketFontSize sizes)
    {
        var source = change.Source;
        var colours = config.GetFactionColourConfig(isPlayer);
        if (change.Dodged || source.Missed)
            return new DamageWording(MISS, AVOID_DAMAGE, colours.MissedColour, colours.DmgPreset, config.DodgeStyle,
                sizes.GetSizeForDmg(0));
        if (change.Blocked)
            return new DamageWording(BLOCK, AVOID_DAMAGE, colours.BlockedColour, colours.DmgPreset, config.BlockedStyle,
                sizes.GetSizeForDmg(0));

        // A revival has no uncapped change, and would read "+0".
        int amount = (int)MathF.Ceiling(MathF.Abs(source.Resurrect ? change.Delta : change.UncappedDelta));
        bool isHeal = change.Delta > 0 || (change.Delta == 0 && source.Delta > 0);
        if (isHeal && (change.Delta == 0 || !isPlayer)) return new DamageWording { Text = "" };
        if (amount == 0 && !isHeal) // a shield took all of it, which "0" would not tell
            return new DamageWording(change.Shielded <= 0 ? SHIELD : isPlayer ? $"{SHIELD} took {NumberTexts.Up(change.Shielded)}" : WhatKeepsItOff(change.Target), AVOID_DAMAGE,
                colours.BlockedColour, colours.DmgPreset, config.BlockedStyle, sizes.GetSizeForDmg(0));
        bool standsOut = StandsOut(change);
        var (motion, colour, preset) = isHeal ? (HEAL, config.HealColour, colours.DmgPreset)
            : source.StatusEffect is { } effect ? (STATUS_EFFECT_DAMAGE, effect.TextColor, colours.DmgPreset)
            : standsOut ? OfCritical(change.DamageTypeResult, colours)
            : OfDamage(change.DamageTypeResult, colours);
        if (source.HitsOpening) colour = config.OpeningColour;
        string text = source.IsRest ? $"Phew! +{amount}" : isHeal ? $"+{amount}" : isPlayer ? $"-{amount}" : NumberTexts.Of(amount);
        return new DamageWording(text, motion, colour, preset,
            standsOut ? config.CritStyle : FontWeight.Bold,
            standsOut ? config.CritDmgFontSize : Math.Max(sizes.GetSizeForDmg(amount), isHeal || change.IsCardHit ? config.CardFontSize : 0));
    }

    /// <summary>
    /// What cards do is, what foes do to each other, and what a hero feels. Plain blows would bury it under numbers: the bars tell enough of them. All that a
    /// supercharge takes, or that a card bursts, is one number, elsewhere.
    /// </summary>
    public static bool IsWorthTelling(HealthChangedEvent change)
    {
        var source = change.Source;
        if (!source.DrawText) return false;
        if (source.Resurrect) return true;
        if (!change.Target.IsPlayer())
            return (source.AbilityType?.IsUsualCard() == true && (source.HitsOpening || !IsBesideThePoint(source))) || IsAmongFoes(change)
                || (change.IsInVain && source.AbilityType?.IsCard() == true);
        // A great blow that a shield took, or that missed, is told as well: whoever saw it come wonders where it went.
        float felt = change is { Delta: 0, Blocked: false } ? MathF.Min(0, source.Delta) : change.Delta;
        return MathF.Abs(felt) >= HealthChangedEvent.Felt * change.Target.GetMaxHealth();
    }

    /// <summary>
    /// What is told beside a blow that went through a hero's shield: else the shield would seem to have done nothing. None if hardly anything would be missed.
    /// </summary>
    public static HealthChangedEvent? ShieldsPartOf(HealthChangedEvent change) =>
        change.Target.IsPlayer() && change.Shielded >= HealthChangedEvent.Felt * change.Target.GetMaxHealth()
            ? new HealthChangedEvent { Source = change.Source, Target = change.Target, Shielded = change.Shielded } : null;

    /// <summary>Critical hits do. What a great blow takes from heroes does not: several are hit at once, and their cards tell it too, with its maker.</summary>
    public static bool StandsOut(HealthChangedEvent change) => change.Source.Crit;

    /// <summary>Cards of tanks make foes dizzy, which a word tells, and those of healers heal. What they take besides is little.</summary>
    private static bool IsBesideThePoint(HealthChangedSource source) => source.Maker?.Object.Get<Character>() is { Config.Role: not CharacterRole.DPS };

    /// <summary>Whoever strikes in vain wants to know from when on it helps.</summary>
    private static string WhatKeepsItOff(BaseStats foe) => foe switch
    {
        { StormLeft: > 0 } => "After its storm",
        { IsThing: true } => "Not yet",
        _ => "After its next trick",
    };

    private static bool IsAmongFoes(HealthChangedEvent change) =>
        change.Source.Maker is { } maker && maker != change.Target && !maker.IsPlayer();

    private static (string, Colour, TextLook?) OfDamage(DamageTypeResult result, in TargetColourConfig colours) => result switch
    {
        DamageTypeResult.Effective => (EFFECTIVE_DAMAGE, colours.EffectiveDamageColour, colours.EffectiveDmgPreset),
        DamageTypeResult.Ineffective => (INEFFECTIVE_DAMAGE, colours.IneffectiveDamageColor, colours.IneffectiveDamagePreset),
        _ => (REGULAR_DAMAGE, colours.DamageColour, colours.DmgPreset),
    };

    private static (string, Colour, TextLook?) OfCritical(DamageTypeResult result, in TargetColourConfig colours) => result switch
    {
        DamageTypeResult.Effective => (CRITICAL_DAMAGE, colours.EffectiveCritDamageColour, colours.EffectiveCritDmgPreset),
        DamageTypeResult.Ineffective => (CRITICAL_DAMAGE, colours.IneffectiveCritDamageColour, colours.IneffectiveCritDamagePreset),
        _ => (CRITICAL_DAMAGE, colours.CritDamageColour, colours.CritDmgPreset),
    };
}
