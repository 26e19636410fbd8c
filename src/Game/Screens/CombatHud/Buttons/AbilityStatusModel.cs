using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>An ability at one moment, for whoever cannot press it.</summary>
public sealed class AbilityStatusModel
{
    public Sprite? Icon;

    /// <summary>What is missing, from 0 to 1.</summary>
    public float CooldownProgress;
    public bool Disabled;
}
