using Engine.Content;
using Engine.Desktop;
using Fights;
using Fights.Balance;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Settings;

namespace Readability;

/// <summary>Plays a room of a real run on auto-play, with full supercharges, and has twelve of its frames measured.</summary>
/// <param name="folder">Where the frames are saved, if anywhere.</param>
internal sealed class WatchedFight(FightGame game, GameWindow window, string? folder)
{
    private const int Frames = 12, Level = 8;

    /// <summary>A little above the squad's, so that the foes last.</summary>
    private const int RoomPower = 1300;

    /// <param name="between">Seconds from one frame to the next.</param>
    public void Play(string room, string fight, int seed, float between, Tally tally)
    {
        var random = new Random(seed);
        var squad = WholeRun.DrawSquad(game, random);
        foreach (var hero in squad) game.Train(hero, Level, random);
        game.Service<CharacterService>().ResetCharacterHealth();
        game.Service<SettingsService>().SetAutoPlayActive(true);
        var encounter = new EncounterConfig
        {
            Scene = game.Asset<SceneTemplate>($"scenes/rooms/{room}"),
            Event = game.Asset<EncounterEvent>($"fights/{fight}"),
            PowerLevel = RoomPower,
        };
        game.EnterRun(encounter, squad, first: true, seed);
        foreach (var hero in game.Service<IPartyService>().LocalPlayerPartyValue!.Members) hero.Supercharge()?.ChargeModule.FullyCharge();
        game.WaitFor(() => game.Service<CombatService>().ActiveEnemies.Length > 0);

        var measure = new FrameMeasure(game, window);
        for (int i = 0; i < Frames; i++)
        {
            game.For(i == 0 ? 1 : between);
            if (!game.Service<EncounterService>().InEvent) break;
            var picture = measure.Count(tally);
            if (folder != null) picture.Save(Path.Combine(folder, $"{Path.GetFileName(fight)}-{i + 1:00}.png"));
        }
    }
}
