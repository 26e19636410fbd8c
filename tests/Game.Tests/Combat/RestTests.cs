/*
 * Checks what a party gets back between fights and in a healing room: cards, health, mana and the
 * charge of great tricks. Each test starts a fight, sets health, mana or charge to a poor state by
 * hand, lets the arena run where time has to pass, and compares shares of the maximum.
 */
using Fights;
using Talvik.Abilities;

namespace Game.Tests.Combat;

public sealed class RestTests : ArenaTests
{
    /// <summary>However narrowly the last one was won, and the better for who was healed before its end.</summary>
    [Fact]
    public void The_next_fight_begins_with_all_cards_and_with_health_and_mana_for_the_first_answers()
    {
        var fight = Begin(["bruna", "kez", "odell"], ["dust-bunny"]);
        PressFirstCard();
        Arena.For(1);
        // Taking away exactly what is there leaves the bar at zero, so all mana found later comes
        // from the rest.
        fight.Party.ModifyMana(-fight.Party.Mana);
        fight.Heroes[1].Stats.SetHealth(0);
        fight.Heroes[2].Stats.SetHealth(0.4f * fight.Heroes[2].Stats.GetMaxHealth());
        fight.Foes[0].SetHealth(0);
        fight.Party.CatchBreath();
        Arena.For(1);
        Assert.All(fight.Heroes, static hero => Assert.Equal(AbilityPhase.Idle, hero.AbilitySet.UsualCard!.Phase));
        // The fallen hero comes back with 0.15, and the one who had 0.4 rises to 0.5. Rounding to
        // two places absorbs small errors.
        Assert.Equal([1, 0.15f, 0.5f], fight.Heroes.Select(static hero => MathF.Round(hero.Stats.HealthShare, 2)));
        Assert.InRange(fight.Party.Mana / fight.Party.MaxManaValue, 0.6f, 0.7f);
    }

    /// <summary>With each fallen hero the bar filled less, until nobody could pay for the right card.</summary>
    [Fact]
    public void Half_a_squad_brings_more_than_half_of_the_mana()
    {
        var fight = Begin(["bruna", "kez", "pim", "odell"], ["dust-bunny"]);
        fight.Party.ModifyMana(-fight.Party.Mana);
        var hit = fight.Heroes[0].AbilitySet.ActionList.SelectMany(static ability => ability.OnCastModules)
            .OfType<AbilityRestoreManaModule>().First();
        float each = hit.FindGain(fight.Party);
        foreach (var fallen in fight.Heroes[2..]) fallen.Stats.SetHealth(0);
        // Two of four heroes stand. Were the gain unchanged, the share would be 2 / 4 = 0.5, so
        // 0.6 to 0.75 means that each hit brings 1.2 to 1.5 times as much.
        Assert.InRange(2 * hit.FindGain(fight.Party) / (4 * each), 0.6f, 0.75f);
    }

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
        Assert.InRange(standing.HealthShare, fallen.HealthShare - 0.01f, 1);
    }

    /// <summary>A bar that was all but full was filled, and players took the room's present for nothing.</summary>
    [Fact]
    public void A_healing_room_readies_the_great_trick_that_lacked_most()
    {
        var fight = new Fight(Arena, new Lineup(["bruna", "kez", "odell"], ["sandmaster"], [], Power: 200, Charged: true), seed: 1);
        AbilityChargeModule[] tricks = [.. fight.Heroes.Select(static hero => hero.AbilitySet.Supercharge!.ChargeModule)];
        tricks[1].StartCharging();
        Arena.For(8);
        tricks[2].StartCharging();
        // A trick that is full or still empty would make the choice below prove nothing.
        Assert.InRange(tricks[1].Progress, 0.001f, 0.99f);
        Assert.Same(fight.Heroes[2], fight.Party.NextCharged);
    }
}
