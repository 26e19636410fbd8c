/*
 * Checks that Wounds, when made before the first blow, lists that blow once in Begun while it is
 * still being cast, even after the other foe has been felled.
 */
using Fights.Balance;
using Talvik.Abilities;

namespace Game.Tests.Combat;

/// <summary>By what these tools count, fights are balanced.</summary>
public sealed class WoundsTests : ArenaTests
{
    [Fact]
    public void A_great_blow_is_counted_once_though_another_foe_falls_while_it_is_wound_up()
    {
        var fight = Meet(["bruna", "odell"], "creaky-chair", "skullball");
        using var wounds = new Wounds(Combat, fight);
        var blow = AwaitBlow();
        fight.Foes.First(foe => foe != blow.AbilitySource.Stats).SetHealth(0);
        Arena.For(0.2f);
        Assert.Equal((AbilityPhase.Casting, 1), (blow.Phase, wounds.Begun.Count));
    }
}
