/*
 * Combines the states of the squad screen and the hero's screen, and decides from each new pair
 * whether to finish, to point at the card or to wait. It does not lead the player to the squad
 * screen: with neither open, no finger is requested.
 */
using Engine.Content;
using R3;
using Talvik.Roster;
using Talvik.Screens.Heroes;
using Talvik.Squad;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at a hero in the squad screen until a hero's own screen is open, whichever it shows.</summary>
public sealed class TapOnCharacterInEditSquadScreenStepObjective : AbstractPointingStep
{
    [Authored(Required = true)] private CharacterConfig _characterConfig = null!;

    public override void Initialize()
    {
        base.Initialize();
        var open = Container.Resolve<SquadSelectionService>().ObserveEditSquadModel().CombineLatest(
            Container.Resolve<CharacterService>().ObserveUpgradeScreenModel(),
            static (squad, hero) => (squad: squad != null, hero: hero != null));
        // Nothing is decided until both sources have given a first value.
        Watch(open, (now, group) =>
        {
            // The hero's screen is checked first, since the squad screen may still be open beneath
            // it: with both open the step is complete.
            if (now.hero) Complete();
            else if (now.squad)
            {
                group.Add(Guide.WhenShown<SquadMemberSelectionPanelViewModel>(card => card.Model?.Character.Name == _characterConfig.Name)
                    .Subscribe(card => Ftue.ShowFingerPointer(card.Button)));
            }
        });
    }
}
