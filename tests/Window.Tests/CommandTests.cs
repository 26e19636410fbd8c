/*
 * Plays the built game and checks by stopwatch that two idle seconds between commands are not
 * counted towards the next wait.
 */
using System.Diagnostics;

namespace Window.Tests;

public class CommandTests
{
    [Fact]
    public void No_time_passes_in_the_game_between_two_commands()
    {
        using var game = new PlayedProgram("--scene", "room");
        game.Do("wait 1");
        Thread.Sleep(TimeSpan.FromSeconds(2));
        var watch = Stopwatch.StartNew();
        game.Do("wait 1");
        Assert.InRange(watch.Elapsed.TotalSeconds, 0.95, double.PositiveInfinity);
    }
}
