using Engine.Values;
using Talvik.Common.Tween;
using Talvik.Inventory;

namespace Talvik.Fight;

/// <summary>The rules that all fights share.</summary>
public struct CombatConfig
{
    public int MaxPartySize;
    public bool InvinciblePlayer;
    public bool DisableMovementLock;

    /// <summary>Whether casts slow the others down for a moment.</summary>
    public bool EnableShowTime;
    public bool EnableComboTargeting;

    /// <summary>Seconds between two ticks of healing and damage over time.</summary>
    public float GlobalHealthTickRate;

    /// <summary>Divided by a fighter's speed it gives the seconds between attacks.</summary>
    public float SpeedConstant;
    public int MaxStatAdjustmentEffects;

    /// <summary>
    /// How much more a usual card takes from a foe that does not stand open: whoever presses one between two great blows is to see what it was good
    /// for.
    /// </summary>
    public float UnaskedBonus;

    /// <summary>Time scale of everybody but the caster during a showtime.</summary>
    public float ShowtimeSlowDownValue;
    public InventoryItemQuantity ReviveCost;

    /// <summary>How often a party can be revived in one run.</summary>
    public int ReviveLevelLimit;

    /// <summary>Seconds after death until a body begins to fade, and seconds that the fade takes.</summary>
    public float FadeStartTimeAfterDeath;
    public float FadeTimeAfterDeath;
    public Colour EncounterWarpColour;
    public TweenParameters? EncounterWarpTween;
    public float EncounterWarpStartDelay;
    public float EncounterWarpEndDelay;
    public float EncounterStartOffsetDistance;
    public Colour HitFlashColour;
    public TweenParameters? HitFlashTween;

    /// <summary>The flash of a hero who loses a noticeable share of their health at once.</summary>
    public Colour WoundFlashColour;
    public TweenParameters? WoundFlashTween;
}
