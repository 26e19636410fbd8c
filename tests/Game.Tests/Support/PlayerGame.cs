using Engine.Tests;
using Talvik.Files;

namespace Game.Tests;

/// <summary>A game that keeps its player's files in a folder of the test.</summary>
internal sealed class PlayerGame : IDisposable
{
    private readonly GameFixture _game = new();

    public PlayerGame()
    {
        Folder = Directory.CreateTempSubdirectory("player").FullName;
        Shipped = Directory.CreateDirectory(Path.Combine(Folder, "shipped")).FullName;
        (LocalFileHandler.InternalStorage, LocalFileHandler.InternalStreamingAssets) = (Folder, Shipped);
    }

    public string Folder { get; }

    /// <summary>Stands for what came with the game.</summary>
    public string Shipped { get; }

    /// <summary>What went wrong. The test has to look at it and take it out.</summary>
    public List<string> Problems => _game.Problems;

    public string Read(string name) => File.ReadAllText(Path.Combine(Folder, name));

    public void Write(string name, string text) => File.WriteAllText(Path.Combine(Folder, name), text);

    public void Write(string name, byte[] content) => File.WriteAllBytes(Path.Combine(Folder, name), content);

    /// <summary>As on the first day.</summary>
    public void Clear()
    {
        LocalFileHandler.FinishWriting();
        foreach (string file in Directory.GetFiles(Folder)) File.Delete(file);
    }

    public void Frames(int count) => _game.Frames(count);

    /// <summary>Plays on while workers have something to do.</summary>
    public void WaitFor(Func<bool> happened)
    {
        for (var since = DateTime.UtcNow; !happened(); Thread.Sleep(0))
        {
            Assert.True(DateTime.UtcNow - since < TimeSpan.FromSeconds(60),
                $"It never happens. The log says: {string.Join('\n', Problems)}");
            _game.Frames(1);
        }
    }

    public void Dispose()
    {
        LocalFileHandler.FinishWriting();
        Directory.Delete(Folder, recursive: true);
        _game.Dispose();
    }
}
