using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Stats;

namespace Talvik.StatusEffects;

/// <summary>A timed change of one stat. Its strength and duration are authored where it is applied.</summary>
public sealed class StatusEffect : Asset
{
    /// <summary>Whether the effect helps or harms.</summary>
    [Authored] private StatusEffectType _statusEffectType = StatusEffectType.Positive;

    /// <summary>Decides how the effect stacks with others on the same fighter.</summary>
    [Authored] private StatusEffectGroup _statusEffectGroup;
    [Authored] private Stat _effectingStat;
    [Authored] private Sprite? _effectIcon;

    /// <summary>Visual effect played once when the status lands.</summary>
    [Authored] private Template? _hitVfxPrefab;

    /// <summary>Stays on the fighter as long as the effect.</summary>
    [Authored] private Template? _vfxPrefab;
    [Authored] private VfxEffectPosition _vfxPosition;
    [Authored] private Colour _textColor = Colour.White;
    [Authored] private string _effectName = "";
    [Authored] private bool _displayOnStatusBar;

    /// <summary>A foe has called whoever has it, and only their own card answers.</summary>
    [Authored] private bool _callsHero;

    /// <summary>What it covers foes with, in the words that players read on cards. Foes on whom it does not take hold name it.</summary>
    [Authored] private string _stuff = "";

    public StatusEffectType StatusEffectType => _statusEffectType;
    public StatusEffectGroup StatusEffectGroup => _statusEffectGroup;
    public Stat EffectingStat => _effectingStat;
    public Sprite? EffectIcon => _effectIcon;
    public Template? HitVfxPrefab => _hitVfxPrefab;
    public Template? VfxPrefab => _vfxPrefab;
    public VfxEffectPosition VfxPosition => _vfxPosition;
    public Colour TextColor => _textColor;
    public string EffectName => _effectName;
    public bool DisplayOnStatusBar => _displayOnStatusBar;
    public bool CallsHero => _callsHero;
    public string Stuff => _stuff;
}

public enum StatusEffectType
{
    Positive = 1,
    Negative = 2,
}

public enum StatusEffectGroup
{
    Control = 0,
    Damage = 1,
    StatAlteration = 2,
}

/// <summary>The height at which an effect sits on a fighter.</summary>
public enum VfxEffectPosition
{
    High = 0,
    Center = 1,
    Low = 2,
}
