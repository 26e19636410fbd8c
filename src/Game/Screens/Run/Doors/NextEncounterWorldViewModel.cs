/*
 * Fills a door's marker from the model that NextEncounterViewModelSpawner assigns to it: icon,
 * frame colour, lock and, if the room has one, its power level.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Text;
using Talvik.Navigation;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The marker over a door while the player chooses.</summary>
public sealed class NextEncounterWorldViewModel : AbstractViewModel<NextEncounterWorldModel>
{
    [Authored(Required = true)] private Image _encounterIcon = null!, _encounterFrame = null!;

    /// <summary>The pill behind the number.</summary>
    [Authored(Required = true)] private Image _powerLevelRoot = null!;
    [Authored(Required = true)] private Label _powerLevel = null!;

    /// <summary>Shown over a locked door.</summary>
    [Authored(Required = true)] private SceneObject _lock = null!;

    [Inject] private readonly CharacterDifficultyTierConfig _characterDifficultyTierConfig = null!;

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        (_encounterIcon.Sprite, _encounterFrame.Colour, _lock.Active) = (Model.Icon, Model.FrameColor, Model.Locked);
        _powerLevelRoot.Object.Active = Model.PowerLevel != null;
        // Null means that there is no number to show. It is not the same as 0, which keeps the
        // pill and gets a tier like other levels.
        if (Model.PowerLevel is not { } power) return;
        _powerLevel.Text = NumberTexts.Of(power);
        // Number and pill share the colour of the tier that the spawner looks up for the arrow, so
        // both match at one door.
        _powerLevel.Colour = _powerLevelRoot.Colour =
            _characterDifficultyTierConfig.GetDifficultyTier(Model.SquadPowerLevel, power).TierColour;
    }
}
