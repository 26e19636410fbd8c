using Engine.Content;
using Engine.Painting.Text;
using Engine.Values;
using Talvik.Abilities;

namespace Talvik.Presentation.Entities;

/// <summary>The looks of damage numbers, and the colours of each side's warnings on the floor.</summary>
public sealed class DamageDisplayConfig : Asset
{
    /// <summary>Colours for the player's own side, and for everybody else.</summary>
    [Authored] private TargetColourConfig _playerTarget;
    [Authored] private TargetColourConfig _enemyTarget;

    /// <summary>
    /// Of the warnings on the floor that strikers break, as of their shields and of the word "Break it!", and of those that ask to heal.
    /// </summary>
    [Authored] private Colour _breakColour = Colour.White, _healCallColour = Colour.White;
    [Authored] private Colour _healColour = new(0, 1, 0);

    [Authored] private FontWeight _blockedStyle = FontWeight.Bold;
    [Authored] private FontWeight _critStyle = FontWeight.Bold;
    [Authored] private int _critDmgFontSize;

    /// <summary>Of heals, at least.</summary>
    [Authored] private int _healFontSize;

    /// <summary>Font sizes of damage numbers by the player's power. The first entry is the fallback.</summary>
    [Authored] private PowerBracketFontSize[] _powerBracketFontSizes = [];

    public Colour HealColour => _healColour;
    public FontWeight BlockedStyle => _blockedStyle;
    public FontWeight CritStyle => _critStyle;
    public int CritDmgFontSize => _critDmgFontSize;
    public int HealFontSize => _healFontSize;

    /// <summary>The colour of "Break it!" or "Heal!". Whatever says "Stop!" keeps its own red.</summary>
    public Colour? FindCallColour(BlowAnswer call) => call switch
    {
        BlowAnswer.Heal => _healCallColour,
        BlowAnswer.Strike => _breakColour,
        _ => null,
    };

    public TargetColourConfig GetFactionColourConfig(bool isTargetPlayer) => isTargetPlayer ? _playerTarget : _enemyTarget;

    public PowerBracketFontSize GetPowerBracketFontSize(int power)
    {
        foreach (var bracket in _powerBracketFontSizes)
            if (bracket.MinPower <= power && power <= bracket.MaxPower) return bracket;
        return _powerBracketFontSizes.FirstOrDefault();
    }
}
