using System.IO.Enumeration;
using Engine.Content;
using Engine.Desktop.Drawing;
using Engine.Desktop.Sound;
using Engine.Figures.Store;
using Engine.Loop;
using Talvik.Files;
using Talvik.Host;
using Talvik.Saves;

namespace Talvik;

/// <summary>What a worker makes ready while the title shows.</summary>
internal sealed record LoadedGame(GameContent Content, GameHost Game, SoundOutput Sound)
{
    private const string Courtyard = "scenes/hub";

    private static readonly string[] FirstScenes = ["scenes/boot", "scenes/loading", Courtyard];

    public static LoadedGame Load(GameFolders folders, DrawingQuality quality)
    {
        var loop = new GameLoop(start: null); // first, so that the game hears of what goes wrong while it loads and renders
        var content = GameContent.Load(folders.Content, folders.Cache, checksAll: HasChanged(folders.Content));
        Task.Run(() => Array.ForEach(FirstScenes, scene => content.Assets.Get<Template>(scene).Build())).Detach();
        content.Look.Pictures.ReadAhead();
        var game = new GameHost(content, loop, new HostOptions { Folders = folders, Figures = quality.Figures });
        bool isNewPlayer = !File.Exists(Path.Combine(folders.User, SaveService.SaveFileName)); // who begins in a realm
        var (courtyard, figures) = (content.Assets.Get<Template>(Courtyard), game.Container.Resolve<FigureStore>());
        if (!isNewPlayer) Task.Run(() => FirstStart.BuildFigures(courtyard, figures)).Detach(); // the game boots meanwhile
        var sound = new SoundOutput(game.Mixer.Fill);
        StartGarbage.LeaveNoLonger();
        return new LoadedGame(content, game, sound);
    }

    /// <summary>What is published was checked before. Whoever changes it afterwards hears of all mistakes at the next start.</summary>
    private static bool HasChanged(string content)
    {
        var published = File.GetLastWriteTimeUtc(Path.Combine(content, "published")); // long ago if it never was
        var all = new EnumerationOptions { RecurseSubdirectories = true };
        return new FileSystemEnumerable<bool>(content, (ref file) => !file.IsDirectory && file.LastWriteTimeUtc > published, all).Contains(true);
    }
}
