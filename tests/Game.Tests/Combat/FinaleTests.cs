using Fights;
using Talvik.Abilities;

namespace Game.Tests.Combat;

/// <summary>How a great boss's fight ends.</summary>
public sealed class FinaleTests : ArenaTests
{
    [Theory]
    [InlineData("landlord", "Final Demand", true)]
    [InlineData("landlord", "Final Demand", false)]
    [InlineData("count-attendance", "Final Exam", true)]
    [InlineData("sandmaster", "My Rules", true)]
    [InlineData("sandmaster", "My Rules", false)]
    [InlineData("madame-avalanche", "Grand Finale", true)]
    public void Three_blows_in_a_row_ask_for_three_things_and_whoever_does_them_all_finds_the_boss_wide_open(string boss, string first, bool isFirstAnswered)
    {
        var foe = Meet(["bruna", "odell"], boss).Foes[0];
        Arena.For(1);
        foe.SetHealth(foe.GetMaxHealth() * 0.34f);
        Arena.Until(() => Find()?.Name == first, 30);
        HashSet<(BlowAnswer, bool)> asked = [];
        for (int i = 0; i < 3; i++)
        {
            Arena.Until(() => Find() != null, 5);
            var blow = Find()!;
            asked.Add((GreatBlows.AnswerTo(blow), blow.OnChannelModules.Exists(static module => module is AbilityShieldModule)));
            Arena.For(0.5f);
            if (i > 0 || isFirstAnswered) blow.Cancel();
            else AwaitEnd(blow);
        }
        Assert.Equal(3, asked.Count);
        Arena.Frame();
        Assert.Equal(isFirstAnswered ? 2 : 1, GreatBlows.WeaknessOf(foe));

        Ability? Find() => GreatBlows.FindWoundUp(Combat).FirstOrDefault(blow => blow.AbilitySource.Stats == foe);
    }

    /// <summary>Whoever has kept one card back has kept enough.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void One_card_breaks_the_landlords_last_door_in_time_and_plain_blows_do_not(bool isPressed)
    {
        var fight = Begin(["bruna", "pim", "odell"], ["landlord"], power: 340);
        var foe = fight.Foes[0];
        foreach (var hero in fight.Heroes) hero.Stats.IgnoreDamage = true;
        Arena.For(1);
        foe.SetHealth(foe.GetMaxHealth() * 0.44f);
        Arena.Until(() =>
        {
            foreach (var other in GreatBlows.FindWoundUp(Combat).Where(blow => blow.Name != "New Locks").ToArray()) other.Cancel();
            return GreatBlows.IsAnyWoundUp(Combat);
        }, seconds: 60);
        var blow = GreatBlows.FindWoundUp(Combat).Single();
        fight.Party.ModifyMana(100);
        fight.Heroes[0].Own().Recharge();
        Arena.For(1);
        if (isPressed) PressFirstCard();
        Arena.Until(() => blow.State.Phase != AbilityPhase.Casting, 6);
        Assert.Equal(isPressed, blow.WasCalledOff);
    }
}
