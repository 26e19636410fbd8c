/*
 * Plays a story of two runs and two short monkey games at the same time, and expects none of them
 * to report a failure. One monkey starts from a save that RichSave makes beforehand by playing a
 * game, giving it riches and editing the file it leaves.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Lessons;
using Playthrough;
using Talvik.Player;
using Talvik.Roster;
using Talvik.Saves;

namespace Game.Tests.Startup;

/// <summary>Short forms of tools/Playthrough, side by side.</summary>
public sealed class PlaythroughTests
{
    [Fact]
    public void A_new_player_gets_through_two_runs_and_a_monkey_breaks_nothing()
    {
        // This creates the file as well, so it is deleted at the end even if making the save
        // fails.
        string save = Path.GetTempFileName();
        try
        {
            File.WriteAllText(save, RichSave());
            // 0.15 hours are 9 minutes for each monkey; only the last one gets the rich save.
            Options[] seeds =
            [
                new(Options.Story) { Content = Play.Content, First = 2, Runs = 2 },
                new(Options.Monkey) { Content = Play.Content, First = 1, Hours = 0.15 },
                new(Options.Monkey) { Content = Play.Content, First = 2, Hours = 0.15, Save = save },
            ];
            Assert.All(Seeds.PlayAll(seeds, jobs: seeds.Length), static outcome => Assert.Null(outcome.Failure));
        }
        finally
        {
            File.Delete(save);
        }
    }

    /// <summary>All lessons done, all buildings open, and money for everything.</summary>
    private static string RichSave()
    {
        // Experience is added in steps of 100 until level 11 is reached, so the loop doesn't
        // depend on how much each level costs.
        using var play = Play.Boot();
        while (play.Service<IPlayerService>().PlayerLevel < 11) play.Service<IPlayerService>().AddPlayerXp(100, updateSave: false);
        play.Service<CharacterService>().AllCharacters.ForEach(play.Service<CharacterService>().FreeUnlockCharacter);
        foreach (string item in (string[])["coin", "gem", "level-notes", "diploma-rare"]) play.Give(item, 5000);
        // The save has to be finished before its file is read in the next step.
        play.Service<SaveService>().Finish();
        var save = JsonNode.Parse(File.ReadAllText(play.SaveFile))!;
        // The lessons aren't played: the list of finished ones is replaced in the JSON by the ids
        // of the whole curriculum.
        save["tutorials"]!["completedTutorials"] = JsonSerializer.SerializeToNode(Curriculum.Of(play).Select(static lesson => lesson.Id));
        return save.ToJsonString();
    }
}
