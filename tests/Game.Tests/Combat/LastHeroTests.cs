using Talvik.Stats;

namespace Game.Tests.Combat;

public sealed class LastHeroTests : ArenaTests
{
    /// <summary>A healer too has something to do then, and it ends when a friend is back.</summary>
    [Theory]
    [InlineData("odell")]
    [InlineData("pim")]
    public void The_last_who_stands_has_every_card_ready_and_strikes_harder_until_somebody_gets_up(string name)
    {
        var fight = Meet([name, "bruna", "kez"], "landlord");
        Arena.For(1);
        var (hero, bruna, kez) = (fight.Heroes[0], fight.Heroes[1].Stats, fight.Heroes[2].Stats);
        var card = hero.AbilitySet.ActionList[1].ChargeModule;
        card.StartCharging();
        fight.Party.ModifyMana(-fight.Party.Mana);
        (bruna.IgnoreDamage, kez.IgnoreDamage) = (false, false);
        bruna.Fell();
        Assert.False(card.IsDone);
        float plain = hero.Stats.GetStatValue(Stat.AbilityCooldownSpeed);
        kez.Fell();
        Assert.True(card.IsDone);
        Assert.Equal(fight.Party.MaxManaValue, fight.Party.Mana);
        Assert.True(hero.Stats.GetStatValue(Stat.AbilityCooldownSpeed) > plain);
        bruna.Change(100);
        Assert.Equal(plain, hero.Stats.GetStatValue(Stat.AbilityCooldownSpeed));
    }
}
