using Fights;
using Fights.Anything;
using Fights.Players;

namespace Game.Tests.Combat;

/// <summary>Whole fights of the real heroes and foes. Thousands more: tools/Fights.</summary>
public class FightTests
{
    [Fact]
    public void Whoever_fights_whom_nothing_impossible_happens()
    {
        using var game = new FightGame(Play.Content);
        var fight = new AnyFight(game);
        var wrong = Enumerable.Range(0, 40).Select(fight.Play).Where(static outcome => outcome.Problem != null).ToList();
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Theory]
    [InlineData("dust-bunny", 25)]
    [InlineData("creaky-chair", 28)]
    [InlineData("sir-rattle", 47)]
    public void The_first_heroes_win_in_about_the_time_that_was_planned(string foe, float planned)
    {
        using var game = new FightGame(Play.Content);
        for (int seed = 0; seed < 5; seed++)
        {
            var fight = new Fight(game, new Lineup(["bruna", "pim", "odell"], [foe], ["candlewick"], Power: 200), seed);
            fight.Play(new AutoPlay(game), longest: 120);
            Assert.True(fight.IsWon);
            Assert.InRange(fight.Seconds, planned * 0.7f, planned * 1.3f);
            Assert.InRange(fight.Health, 0.6f, 1);
        }
    }
}
