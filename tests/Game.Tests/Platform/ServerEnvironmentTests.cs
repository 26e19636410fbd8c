/*
 * Starts a ServerEnvironmentService on the folders of a PlayerGame and looks at which environment
 * it settles on. Start writes the shipped configuration, with dev listed before live, and waits
 * until ConfigValue is there. The player's own choice is a second config.json, which has to be in
 * place before Start. What the service saves is read back after LocalFileHandler.FinishWriting.
 */
using Talvik.Backend;
using Talvik.Files;

namespace Game.Tests.Platform;

public class ServerEnvironmentTests
{
    private const string Chosen = "config.json";

    [Theory]
    [InlineData("live", null, "live", """{"current":"live"}""")]
    [InlineData("live", """{"current":"dev"}""", "dev", """{"current":"dev"}""")]
    [InlineData("live", """{"current":"gone"}""", "live", """{"current":"gone"}""")]
    [InlineData("live", """{"current":""}""", "live", """{"current":""}""")]
    public void The_device_decides_where_it_can(string byDefault, string? choice, string expected, string kept)
    {
        using var game = new PlayerGame();
        if (choice != null) game.Write(Chosen, choice);
        using var service = Start(game, byDefault);
        Assert.Equal(expected, service.ConfigValue!.ID);
        LocalFileHandler.FinishWriting();
        Assert.Equal(kept, game.Read(Chosen));
    }

    [Fact]
    public void A_default_that_does_not_exist_gives_way_to_the_first()
    {
        using var game = new PlayerGame();
        using var service = Start(game, "gone");
        // dev wins because it is listed first in the text that Start writes; swapping the two
        // environments there changes this result.
        Assert.Equal("dev", service.ConfigValue!.ID);
        Assert.Contains("'gone' does not exist", Assert.Single(game.Problems));
        game.Problems.Clear();
    }

    [Fact]
    public void Another_environment_counts_from_the_next_start()
    {
        using var game = new PlayerGame();
        using var service = Start(game, "live");
        service.ChangeEnvironment("dev");
        // The unknown name must not replace the saved dev: had it been kept, the second start
        // would fall back to its default, live, and the last assertion would fail.
        service.ChangeEnvironment("gone");
        LocalFileHandler.FinishWriting();
        Assert.Equal("live", service.ConfigValue!.ID);
        using var restarted = Start(game, "live");
        Assert.Equal("dev", restarted.ConfigValue!.ID);
    }

    private static ServerEnvironmentService Start(PlayerGame game, string byDefault)
    {
        File.WriteAllText(Path.Combine(game.Shipped, "config.json"), $$"""{"default":"{{byDefault}}","environments":{"dev":{"id":"dev"},"live":{"id":"live"} } }""");
        var service = new ServerEnvironmentService(new LocalFileHandler(new JSONService()));
        service.Initialize();
        game.WaitFor(() => service.ConfigValue != null);
        return service;
    }
}
