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

    /// <summary>They get up one after another, and the first of them is not the last.</summary>
    [Fact]
    public void A_squad_that_was_revived_has_no_last_hero()
    {
        var fight = Meet(["odell", "bruna", "kez"], "landlord");
        Arena.For(1);
        foreach (var hero in fight.Heroes)
        {
            hero.Stats.IgnoreDamage = false;
            hero.Stats.Fell();
        }
        var card = fight.Heroes[0].AbilitySet.ActionList[1].ChargeModule;
        card.StartCharging();
        foreach (var hero in fight.Heroes) hero.Stats.Change(100);
        Assert.False(card.IsDone);
    }
    /// <summary>Healers who had nobody left to heal kept themselves on their feet, and players watched that for a minute.</summary>
    [Fact]
    public void A_healer_who_is_left_alone_and_cannot_win_falls_soon()
    {
        var fight = Begin(["odell", "bruna", "kez"], ["skullball", "skullball", "bat-choir"]);
        Arena.For(1);
        foreach (var foe in Combat.ActiveEnemies) foe.IgnoreDamage = true;
        foreach (var friend in fight.Heroes[1..]) friend.Stats.Fell();
        Arena.Until(() =>
        {
            Press(slot: 0);
            return fight.Heroes[0].Stats.IsDead;
        }, seconds: 25);
    }
}
