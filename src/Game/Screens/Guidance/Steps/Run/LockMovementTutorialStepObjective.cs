/*
 * Locks the listed heroes once there is a local party, then completes; listed heroes outside the
 * party are passed over.
 */
using Engine.Content;
using R3;
using Talvik.Roster;

namespace Talvik.Screens.Guidance;

/// <summary>Roots heroes to the spot until a later step frees them.</summary>
public sealed class LockMovementTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    /// <summary>
    /// If empty, nobody is locked and the step still completes.
    /// </summary>
    [Authored] private CharacterConfig[] _charactersToLock = [];

    public override void Initialize()
    {
        base.Initialize();
        Keep(PartyService.LocalPlayerParty.WhereNotNull().Subscribe(party =>
        {
            // An infinite duration never runs out by itself.
            foreach (var member in party.Members.Where(member => _charactersToLock.Contains(member.Config)))
                member.Movement.LockMovement(float.PositiveInfinity);
            Complete();
        }));
    }
}
