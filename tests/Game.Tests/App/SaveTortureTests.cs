/*
 * Has Torture kill a saving game twelve times, expecting no problem and at least one counted save.
 */
using SaveTorture;

namespace Game.Tests.App;

public class SaveTortureTests
{
    [Fact]
    public void A_game_that_is_killed_while_it_saves_loses_nothing()
    {
        var result = Torture.Run(kills: 12, TimeSpan.FromMinutes(1), seed: 1);
        Assert.Null(result.Problem);
        Assert.Equal(12, result.Kills);
        Assert.True(result.Saves > 0);
    }
}
