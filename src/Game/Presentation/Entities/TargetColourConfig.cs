using Engine.Ui;
using Engine.Values;

namespace Talvik.Presentation.Entities;

/// <summary>The colours and types of what happens to one side.</summary>
public struct TargetColourConfig
{
    /// <summary>Of what lies on the floor where a blow will fall.</summary>
    public Colour TelegraphColour;
    public Colour DamageColour;

    /// <summary>Also for what missed, was blocked, heals or comes from a status effect.</summary>
    public TextLook? DmgPreset;
    public Colour CritDamageColour;
    public TextLook? CritDmgPreset;

    /// <summary>Against an element that bears it badly, and well.</summary>
    public Colour EffectiveDamageColour;
    public TextLook? EffectiveDmgPreset;
    public Colour EffectiveCritDamageColour;
    public TextLook? EffectiveCritDmgPreset;
    public Colour IneffectiveDamageColor;
    public TextLook? IneffectiveDamagePreset;
    public Colour IneffectiveCritDamageColour;
    public TextLook? IneffectiveCritDamagePreset;
    public Colour MissedColour;
    public Colour BlockedColour;
}
