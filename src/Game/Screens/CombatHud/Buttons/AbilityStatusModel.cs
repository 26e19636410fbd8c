using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>An ability's icon and cooldown, for a display that takes no press.</summary>
public sealed class AbilityStatusModel
{
    public Sprite? Icon;

    /// <summary>The share of the cooldown that is left, from 0 to 1.</summary>
    public float CooldownProgress;
    public bool Disabled;
}
