using Engine.Painting.Text;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Fight;
using Talvik.Presentation.Entities;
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
        if (change.Blocked)
            return new DamageWording(BLOCK, AVOID_DAMAGE, colours.BlockedColour, colours.DmgPreset, config.BlockedStyle,
                sizes.GetSizeForDmg(0));

        bool isHeal = change.Delta > 0 || (change.Delta == 0 && source.Delta > 0);
        int amount = (int)MathF.Ceiling(MathF.Abs(isHeal ? change.Delta : change.ToldHarm)); // the card's banner adds up what friends really got
        if (isHeal && (change.Delta == 0 || !isPlayer)) return new DamageWording { Text = "" };
        if (amount == 0 && !isHeal) // a shield took all of it, which "0" would not tell
            return new DamageWording(change is { Shielded: > 0, Target.IsThing: true } ? "Not yet" : SHIELD, AVOID_DAMAGE,
                colours.BlockedColour, colours.DmgPreset, config.BlockedStyle, sizes.GetSizeForDmg(0));
        bool standsOut = StandsOut(change);
        var (motion, colour, preset) = isHeal ? (HEAL, config.HealColour, colours.DmgPreset)
            : source.StatusEffect is { } effect ? (STATUS_EFFECT_DAMAGE, effect.TextColor, colours.DmgPreset)
            : standsOut ? OfCritical(change.DamageTypeResult, colours)
            : OfDamage(change.DamageTypeResult, colours);
        string text = isHeal ? $"+{amount}" : isPlayer ? $"-{amount}" : NumberTexts.Of(amount);
        return new DamageWording(text, motion, colour, preset,
            standsOut ? config.CritStyle : FontWeight.Bold,
            standsOut ? config.CritDmgFontSize : Math.Max(sizes.GetSizeForDmg(amount), isHeal ? config.HealFontSize : 0));
    }

    /// <summary>
    /// What cards do is told by their banner, and what heroes lose or get back by their bars. Over the fighters stands only what nobody would
    /// see otherwise: what foes do to each other, who gets up again, and why a card took nothing.
    /// </summary>
    public static bool IsWorthTelling(HealthChangedEvent change)
    {
        var source = change.Source;
        if (!source.DrawText) return false;
        if (source.IsRest && change.Target.Health > change.Delta) return false; // nobody has pressed anything for it
        if (source.Resurrect) return true;
        return !change.Target.IsPlayer()
            && (IsAmongFoes(change) || (change is { IsInVain: true, Target.IsBeyondHarm: false } && source.AbilityType?.IsCard() == true));
    }

    /// <summary>
    /// Critical hits do. What a great blow takes from heroes does not: several are hit at once, and their cards tell it too, with its
    /// maker.
    /// </summary>
    public static bool StandsOut(HealthChangedEvent change) => change.Source.Crit;

    private static bool IsAmongFoes(HealthChangedEvent change) =>
        change is { Dodged: false, Source: { Missed: false, Maker: { } maker } } && maker != change.Target
            && maker.GetAllegiance()?.IsPlayerAllegiance != true;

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
