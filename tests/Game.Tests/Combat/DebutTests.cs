using Fights;
using Talvik.Encounters;
using Talvik.Roster;
using Talvik.Squad;

namespace Game.Tests.Combat;

public sealed class DebutTests : ArenaTests
{
    [Fact]
    public void Whoever_was_taken_along_as_they_came_home_has_their_supercharge_ready_once()
    {
        var kez = Arena.Asset<CharacterConfig>("characters/kez");
        Arena.Service<SquadService>().TakeAlong(kez, leaves: null);

        Assert.True(IsCharged());
        Assert.False(IsCharged());

        bool IsCharged()
        {
            var fight = Fight.First(Arena, [Arena.Asset<CharacterConfig>("characters/bruna"), kez],
                Arena.Asset<EncounterEvent>("fights/haunted-house/landlord"), seed: 1);
            return fight.Heroes[1].AbilitySet.Supercharge!.ChargeModule.IsDone;
        }
    }
}
