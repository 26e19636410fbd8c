using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>An ability at one moment, for whoever cannot press it.</summary>
public sealed class AbilityStatusModel
{
    public Sprite? Icon;

    /// <summary>The share of the cooldown that is left, from 0 to 1.</summary>
    public float CooldownProgress;
    public bool Disabled;
}
