/*
 * Checks that a healing room, used once the fight is won, leaves a hero who barely survived no
 * worse off than one who fell.
 */
using Talvik.Abilities;

namespace Game.Tests.Combat;

public sealed class HealingRoomTests : ArenaTests
{
    [Fact]
    public void Whoever_has_held_out_leaves_a_healing_room_no_worse_than_the_fallen()
    {
        var fight = Begin(["kez", "bruna", "odell"], ["dust-bunny"]);
        var (standing, fallen) = (fight.Heroes[0].Stats, fight.Heroes[1].Stats);
        standing.SetHealth(standing.GetMaxHealth() * 0.05f);
        fallen.SetHealth(0);
        fight.Foes[0].SetHealth(0);
        var party = fight.Party.PartyAbilitySet;
        party.TryAbility(party.AddAbility(Arena.Asset<Ability>("abilities/rooms/nurses-corner")), target: null);
        Arena.For(2);
        Assert.InRange(fallen.HealthShare, 0.5f, 1);
        // The fallen has at least 0.5, so the survivor must climb from 0.05 to 0.49 or more; the
        // hundredth is tolerance.
        Assert.InRange(standing.HealthShare, fallen.HealthShare - 0.01f, 1);
    }
}
