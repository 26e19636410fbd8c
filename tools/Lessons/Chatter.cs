/*
 * Measures how often spoken lines come and repeat in whole runs. Report goes through the seeds
 * from 0 up, one after another, and Listen builds a fresh game for each, writes down the barks
 * until the run is decided or its time is up, and returns them with the seconds taken. Repeats are
 * counted within each run, then summed over all runs.
 */
using Engine.Loop;
using R3;
using Talvik.Barks;
using Talvik.Encounters;
using Talvik.Host;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Screens.Story;
using Talvik.Settings;
using Talvik.Squad;
using Talvik.Worlds;

namespace Lessons;

/// <summary>Listens to the barks of whole runs through the Haunted House under auto-play.</summary>
public static class Chatter
{
    /// <summary>Even seeds take the first three heroes, odd ones four by chance.</summary>
    public static (List<string> Said, double Seconds) Listen(string content, int seed)
    {
        using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed });
        game.BootUp();
        if (seed % 2 == 1)
        {
            var roster = game.Service<CharacterService>();
            // ToList draws the four once; a query left open would draw again when the squad is
            // set, and could pick heroes other than those unlocked.
            var squad = roster.AllCharacters.OrderBy(static _ => GameRandom.Below(1000)).Take(4).ToList();
            squad.ForEach(roster.FreeUnlockCharacter);
            game.Service<SquadService>().SetSquadCharacters(squad, updateSave: false);
        }
        game.Service<SettingsService>().SetAutoPlayActive(true);
        var (said, over) = (new List<string>(), false);
        // The text is read at the moment of the bark, so its panel must exist by then: Last throws
        // if none matches.
        using var barks = game.Service<BarkService>().ObserveBarkedBark()
            .Subscribe(bark => said.Add($"{bark.AssetName}: {game.Loop.Scenes.FindAll<BarkPanel>().Last(panel => panel.Bark == bark).Line}"));
        using var won = game.Service<EncounterService>().ObserveEncounterComplete.Subscribe(_ => over = true);
        // The event carries a flag, and a false one leaves an earlier win standing.
        using var lost = game.Service<IPartyService>().ObservePlayerCharactersDead.Subscribe(dead => over |= dead);
        var realm = game.Service<WorldDefinitionDatabase>().GetAllContents().MinBy(static world => world.Order)!.DungeonDefinition!;
        game.Service<LevelEntryService>().EnterDungeon(realm);
        double started = GameTime.Seconds;
        new Pupil(game) { UsesCards = false }.PlayUntil(() => over, seconds: 900);
        return (said, GameTime.Seconds - started);
    }

    public static void Report(string content, int runs)
    {
        var heard = Enumerable.Range(0, runs).Select(seed => Listen(content, seed)).ToList();
        // Skip(1) spares the first hearing: A, A, A, B in one run gives two repeats in four lines.
        var repeats = heard.SelectMany(static run => run.Said.GroupBy(static line => line).SelectMany(static same => same.Skip(1)))
            .ToList();
        int lines = heard.Sum(static run => run.Said.Count);
        Console.WriteLine($"{(double)lines / runs:0.0} lines a run, one every {heard.Sum(static run => run.Seconds) / lines:0.0} s; "
            + $"{(double)repeats.Count / lines:P0} of them were heard before in the same run");
        foreach (var (line, count) in repeats.CountBy(static line => line).OrderByDescending(static each => each.Value).Take(15))
            Console.WriteLine($"{(double)count / runs,6:0.00} repeats a run  {line}");
    }
}
