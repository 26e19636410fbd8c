using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Text;

namespace Talvik.Screens.CombatHud;

// What changes with the look of the button.
public partial class PlayerAbilityButton
{
    /// <summary>One look, or several.</summary>
    [Flags]
    public enum AbilityPhaseUI : short
    {
        None = 0,
        Disabled = 1,

        /// <summary>Ready.</summary>
        Idle = 2,
        Casting = 4,
        Active = 8,
        Cooldown = 16,

        /// <summary>Its owner has fallen.</summary>
        Dead = 32,
    }

    /// <summary>Objects that are seen only in some looks.</summary>
    public sealed class VisibilityVisualData
    {
        [Authored] private AbilityPhaseUI _abilityPhase;
        [Authored] private List<SceneObject> _objects = [];

        public AbilityPhaseUI AbilityPhase => _abilityPhase;
        public IReadOnlyList<SceneObject> Objects => _objects;

        public void SetState(AbilityPhaseUI look)
        {
            foreach (var part in _objects) part.Active = (look & _abilityPhase) != 0;
        }
    }

    /// <summary>A number that runs down, and a sign for its last moments.</summary>
    public sealed class CooldownData
    {
        [Authored] private AbilityPhaseUI _abilityPhase;
        [Authored] private Label? _cooldownText;
        [Authored] private SceneObject? _lowerCoolddownObject;

        public AbilityPhaseUI AbilityPhase => _abilityPhase;
        public Label? CooldownText => _cooldownText;

        /// <param name="lowTimeValue">The low-time sign is shown at or below this value.</param>
        public void SetState(AbilityPhaseUI look, float timeRemaining, float lowTimeValue)
        {
            if (_cooldownText == null) return;
            bool counts = (look & _abilityPhase) != 0;
            _cooldownText.Text = counts ? NumberTexts.Up(timeRemaining) : "";
            _cooldownText.Object.Active = counts && timeRemaining > 0; // with the ground on which it may stand
            _lowerCoolddownObject?.Active = counts && timeRemaining <= lowTimeValue;
        }
    }

    /// <summary>The control that takes the press.</summary>
    public sealed class ButtonData
    {
        [Authored] private AbilityPhaseUI _abilityPhase;
        [Authored] private Button? _button;

        /// <summary>Makes the button interactable only in the listed phases.</summary>
        [Authored] private bool _toggleInteractableInPhases;

        public AbilityPhaseUI AbilityPhase => _abilityPhase;

        public void SetState(AbilityPhaseUI look)
        {
            if (_toggleInteractableInPhases && _button != null) _button.Interactable = (look & _abilityPhase) != 0;
        }
    }
}
