using Engine.Content;
using Engine.Ui;
using Talvik.Abilities;

namespace Talvik.Screens.CombatHud;

/// <summary>Says why a cast was refused.</summary>
public sealed class AbilityCastFailBanner : CastBanner
{
    [Authored] private Label? _text;
    [Authored] private string _characterIsDeadText = "Character defeated";
    [Authored] private string _abilityNotReadyText = "Skill not ready!";
    [Authored] private string _noTargetsInRange = "No targets in range!";

    /// <summary>Other reasons can be seen on the button.</summary>
    public void Show(AbilityAvailabilityState reason)
    {
        string? text = reason switch
        {
            AbilityAvailabilityState.AbilityNotReady => _abilityNotReadyText,
            AbilityAvailabilityState.NoTargetsInRange => _noTargetsInRange,
            AbilityAvailabilityState.CharacterIsDead => _characterIsDeadText,
            _ => null,
        };
        if (_text != null)
        {
            if (text == null) return;
            _text.Text = text;
        }
        Show();
    }
}
