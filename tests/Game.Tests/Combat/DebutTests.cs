/*
 * Takes a hero into the squad, then builds the same seeded first fight twice to see a one-time
 * bonus spent.
 */
using Fights;
using Talvik.Encounters;
using Talvik.Roster;
using Talvik.Squad;

namespace Game.Tests.Combat;

public sealed class DebutTests : ArenaTests
{
    [Fact]
    public void Whoever_was_taken_along_as_they_came_home_has_half_of_their_supercharge_once()
    {
        var kez = Arena.Asset<CharacterConfig>("characters/kez");
        Arena.Service<SquadService>().TakeAlong(kez, leaves: null);

        // Each call to Charge builds a new fight, so these two lines cannot change places: the
        // first uses the bonus up.
        Assert.Equal(0.5f, Charge(), 0.01f);
        Assert.Equal(0, Charge());

        float Charge()
        {
            var fight = Fight.First(Arena, [Arena.Asset<CharacterConfig>("characters/bruna"), kez],
                Arena.Asset<EncounterEvent>("fights/haunted-house/landlord"), seed: 1);
            return fight.Heroes[1].AbilitySet.Supercharge!.ChargeModule.Progress;
        }
    }
}
