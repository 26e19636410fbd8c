using Engine.Figures;
using Engine.Rendering;
using Runs;
using Talvik.Files;
using Talvik.Host;
using Talvik.Roster;
using Talvik.Settings;

namespace Bench;

/// <summary>Whether a long sitting fills the memory: the heap, with its textures and meshes, after 50 runs against that after 5.</summary>
internal sealed class MemoryBench(GameFolders folders)
{
    private const int FewRuns = 5, ManyRuns = 50;

    private static readonly string[] Realms = ["haunted-house", "crypt", "frozen-mountain", "wild-desert"];

    private readonly DrawList _picture = new();
    private readonly Random _random = new(1);

    public void Run()
    {
        using var game = new WindowlessGame(new WindowlessOptions(folders.Content) { Seed = 1, Figures = FigureProfile.Plain });
        game.BootUp();
        game.Service<SettingsService>().SetAutoPlayActive(true);
        double few = 0;
        for (int run = 0; run < ManyRuns; run++)
        {
            if (run == FewRuns) few = HeapMegabytes();
            Play(game, Realms[run % Realms.Length], level: run / 7);
        }
        double many = HeapMegabytes();
        Figures.Print("memory-heap", many, "MB");
        Figures.Print("memory-growth", many / few, "x");
    }

    private static double HeapMegabytes() => GC.GetTotalMemory(forceFullCollection: true) / 1e6;

    /// <summary>Each run has another squad. What is on the screen is drawn now and then, so that its pictures are painted.</summary>
    private void Play(WindowlessGame game, string realm, int level)
    {
        var player = new RunPlayer(game) { TakesSidePath = static () => true };
        player.FormSquad(game.Assets.All<CharacterConfig>().OrderBy(_ => _random.Next()).Take(5), level: 30);
        player.Enter(RunPlayer.Choose(game, realm, level));
        player.Until(() =>
        {
            game.Host.Draw(_picture);
            return player.IsHome;
        });
    }
}
