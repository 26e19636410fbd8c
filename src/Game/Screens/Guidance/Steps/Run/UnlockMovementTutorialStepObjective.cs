/*
 * Waits for the local player's party, unlocks movement for those members whose config is listed,
 * and then completes the step.
 */
using Engine.Content;
using R3;
using Talvik.Roster;

namespace Talvik.Screens.Guidance;

/// <summary>Lets heroes walk again.</summary>
public sealed class UnlockMovementTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    /// <summary>
    /// Left empty, it matches nobody, yet the step still completes.
    /// </summary>
    [Authored] private CharacterConfig[] _charactersToUnlock = [];

    public override void Initialize()
    {
        base.Initialize();
        Keep(PartyService.LocalPlayerParty.WhereNotNull().Subscribe(party =>
        {
            foreach (var member in party.Members.Where(member => _charactersToUnlock.Contains(member.Config)))
                member.Movement.UnlockMovement();
            Complete();
        }));
    }
}
