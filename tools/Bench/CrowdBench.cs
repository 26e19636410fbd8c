using Engine.Content;
using Engine.Desktop;
using Fights;
using R3;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Files;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Settings;

namespace Bench;

/// <summary>What a fight of five against six costs in a real run, without drawing and in the real window.</summary>
internal sealed class CrowdBench(GameFolders folders)
{
    /// <summary>Frames after which hardly any code is left to compile.</summary>
    private const int WarmUp = 5000;

    private static readonly string[] Heroes = ["bruna", "juno", "odell", "vex", "corin"];

    public void Run()
    {
        using var window = new GameWindow(new WindowOptions("Talvik"));
        using var game = new FightGame(folders.Content, window.Quality.Figures);
        var room = new EncounterConfig
        {
            Scene = game.Asset<SceneTemplate>("scenes/rooms/haunted-house/fight"),
            Event = game.Asset<EncounterEvent>("fights/haunted-house/full-house"),
            PowerLevel = 50_000, // the foes outlast the measuring
        };
        game.Service<SettingsService>().SetAutoPlayActive(true);
        game.Service<EncounterService>().EncounterLoadingComplete.Subscribe(static _ => GC.Collect(1)); // as in the window
        game.EnterRun(room, [.. Heroes.Select(hero => game.Asset<CharacterConfig>($"characters/{hero}"))], first: true, seed: 1);
        var combat = game.Service<CombatService>();
        game.WaitFor(() => combat.ActiveEnemies.Length > 0);
        foreach (var hero in game.Service<IPartyService>().LocalPlayerPartyValue!.Members) hero.Stats.IgnoreDamage = true;

        var shown = new ShownGame(game, window);
        for (int i = 0; i < WarmUp; i++) shown.Work(); // else the compiler would take time from the drawing
        shown.Settle(seconds: 4);
        shown.PrintFrameRate("fight", "five against six");
        Figures.Print("fight-work", Work.Time(150, shown.Work), "ms");
        if (combat.AliveEnemies.Count() != 6) throw new InvalidOperationException("The fight was not one against six foes to the end.");
    }
}
