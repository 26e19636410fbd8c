/*
 * Finds the hero's card by name among the cards shown, and hands Complete to the finger as the
 * action of its tap.
 */
using Engine.Content;
using R3;
using Talvik.Roster;
using Talvik.Screens.Heroes;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at a hero in the squad screen until the card is tapped.</summary>
public sealed class HighlightCharacterInEditScreenStep : AbstractPointingStep
{
    [Authored(Required = true)] private CharacterConfig _characterToHighlight = null!;

    public override void Initialize()
    {
        base.Initialize();
        // The collection uses the same kind of card, so the name alone would match there too; the
        // card must also lie below the squad screen.
        Keep(Guide.WhenShown<SquadMemberSelectionPanelViewModel>(card =>
                card.Model?.Character.Name == _characterToHighlight.Name && card.Object.GetAbove<EditSquadScreenViewModel>() != null)
            .Subscribe(card => Ftue.ShowFingerPointer(card.Button, Complete)));
    }
}
