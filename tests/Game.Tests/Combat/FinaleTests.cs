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
}
