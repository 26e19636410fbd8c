/*
 * Waits for the player's party from the party service, heals its members in one pass and then
 * completes, so the step lasts until a party is delivered.
 */
using R3;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Tutorials;

/// <summary>Heals every hero fully, the fallen too.</summary>
public sealed class HealPartyTutorialStepObjective : AbstractTutorialStepObjective
{
    public override void Initialize()
    {
        base.Initialize();
        Keep(Container.Resolve<IPartyService>().ObservePlayerPartyMembers.Subscribe(members =>
        {
            foreach (var stats in members.Select(static member => member.Stats))
            {
                // The amount is the hero's whole maximum, so it covers the gap however little
                // health is left.
                stats.ModifyHealth(new HealthChangedSource(stats, stats.GetMaxHealth())
                {
                    Resurrect = true,
                    IgnoreEvasion = true,
                    IgnoreDefence = true,
                });
            }
            Complete();
        }));
    }
}
