using Talvik.Abilities;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>What great bosses of the later realms do to the room once a quarter of their health is gone.</summary>
public sealed class SecondActTests : ArenaTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_sandmasters_castle_falls_with_either_hand_that_holds_it_up(bool isBroken)
    {
        var fight = Begin(["bruna", "pim", "odell"], ["sandmaster"], power: 340);
        var foe = fight.Foes[0];
        foreach (var hero in fight.Heroes) hero.Stats.AddStatModifier(Stat.Attack, 0, isMultiplier: true, modifyBase: false);
        Arena.For(1);
        foe.SetHealth(foe.GetMaxHealth() * 0.7f);
        Arena.Until(() => Combat.AliveEnemies.Count() == 3, seconds: 20);
        var castle = GreatBlows.FindWoundUp(Combat).Single(blow => blow.AbilitySource.Stats == foe);
        if (isBroken) Combat.AliveEnemies.First(hand => hand != foe).SetHealth(0);
        Arena.Until(() => castle.State.Phase != AbilityPhase.Casting, seconds: 10);
        Assert.Equal(isBroken, castle.WasCalledOff);
    }
}
