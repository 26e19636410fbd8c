/*
 * Copies an ability's looks into whichever of three optional widgets are set, once per call, so
 * later changes to the ability need another SetAbility.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

/// <summary>Shows an ability's icon, name and description.</summary>
public sealed class AbilityIcon : Behaviour
{
    [Authored] private Image? _icon;
    [Authored] private Label? _name;
    [Authored] private Label? _description;

    public void SetAbility(Ability ability)
    {
        _icon?.Sprite = ability.Icon;
        _name?.Text = ability.Name;
        _description?.Text = ability.Description;
    }
}
