using Fights.Honesty;
using Talvik.Host;

namespace Game.Tests.Combat;

/// <summary>`Fights honest` plays hundreds of fights. These few are those that once said most that was not true.</summary>
public class HonestyTests
{
    [Fact]
    public void Signs_praise_and_losses_of_a_fight_are_true()
    {
        int[] seeds = [7, 8, 21, 23, 25, 27, 33, 87, 96, 113];
        var fights = WindowlessGame.SideBySide(seeds.Length, atOnce: 2, i => Honest.Play(Play.Content, seeds[i]));
        Assert.Empty(fights.SelectMany(static fight => fight.Untruths.Where(static untruth => untruth.Promise != Promise.SomethingToDo)
            .Select(untruth => $"seed {fight.Seed}: {untruth}")));
    }
}
