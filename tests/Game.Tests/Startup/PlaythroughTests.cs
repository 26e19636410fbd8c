using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lessons;
using Talvik.Player;
using Talvik.Roster;
using Talvik.Saves;

namespace Game.Tests.Startup;

/// <summary>Short forms of tools/Playthrough, side by side.</summary>
public sealed class PlaythroughTests
{
    [Fact]
    public async Task A_new_player_gets_through_two_runs_and_a_monkey_breaks_nothing()
    {
        string save = Path.GetTempFileName();
        try
        {
            var story = Run("story", "--first", "2", "--seeds", "1", "--runs", "2");
            var newMonkey = Run("monkey", "--first", "1", "--hours", "0.15");
            File.WriteAllText(save, RichSave());
            await Task.WhenAll(story, newMonkey, Run("monkey", "--first", "2", "--hours", "0.15", "--save", save));
        }
        finally
        {
            File.Delete(save);
        }
    }

    /// <summary>All lessons done, all buildings open, and money for everything.</summary>
    private static string RichSave()
    {
        using var play = Play.Boot();
        while (play.Service<IPlayerService>().PlayerLevel < 11) play.Service<IPlayerService>().AddPlayerXp(100, updateSave: false);
        play.Service<CharacterService>().AllCharacters.ForEach(play.Service<CharacterService>().FreeUnlockCharacter);
        foreach (string item in (string[])["coin", "gem", "level-notes", "diploma-rare"]) play.Give(item, 5000);
        play.Service<SaveService>().Finish();
        var save = JsonNode.Parse(File.ReadAllText(play.SaveFile))!;
        save["tutorials"]!["completedTutorials"] = JsonSerializer.SerializeToNode(Curriculum.Of(play).Select(static lesson => lesson.Id));
        return save.ToJsonString();
    }

    private static Task Run(params string[] arguments) => Task.Run(() =>
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Playthrough.dll"), .. arguments])
        {
            WorkingDirectory = Path.GetDirectoryName(Play.Content),
            RedirectStandardOutput = true,
        };
        using var tool = Process.Start(start)!;
        string report = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        Assert.True(tool.ExitCode == 0, report);
    });
}
