using Engine.Ui;
using Engine.Values;

namespace Talvik.Presentation.Entities;

/// <summary>The colours and text looks of damage numbers over one side.</summary>
public struct TargetColourConfig
{
    /// <summary>Colour of the warnings on the floor.</summary>
    public Colour TelegraphColour;
    public Colour DamageColour;

    /// <summary>Text look of damage numbers, also of misses, blocks, heals and status damage.</summary>
    public TextLook? DmgPreset;
    public Colour CritDamageColour;
    public TextLook? CritDmgPreset;

    /// <summary>Colours of damage against a weak clique, and against a resistant one.</summary>
    public Colour EffectiveDamageColour;
    public TextLook? EffectiveDmgPreset;
    public Colour EffectiveCritDamageColour;
    public TextLook? EffectiveCritDmgPreset;
    public Colour IneffectiveDamageColor;
    public TextLook? IneffectiveDamagePreset;
    public Colour IneffectiveCritDamageColour;
    public TextLook? IneffectiveCritDamagePreset;
    public Colour BlockedColour;
}
