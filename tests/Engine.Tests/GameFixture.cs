using Engine.Diagnostics;
using Engine.Injection;
using Engine.Loop;
using Engine.Scenes;

namespace Engine.Tests;

/// <summary>An empty game with one scene. What goes wrong inside it fails the test, unless the test takes it out of the list.</summary>
public sealed class GameFixture : IDisposable
{
    public GameFixture(Action<Bindings>? bind = null)
    {
        Loop = new GameLoop(new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc));
        Loop.WorkAlone();
        Log.Written += Note;
        Scene = Loop.Scenes.Create("test", Container.Build(bind));
    }

    public GameLoop Loop { get; }
    public Scene Scene { get; }
    public List<string> Problems { get; } = [];

    public void Frames(int count, float seconds = 1 / 60f)
    {
        for (int i = 0; i < count; i++) Loop.Step(seconds);
    }

    public void Dispose()
    {
        Loop.Dispose();
        Assert.Empty(Problems);
    }

    private void Note(LogEntry entry)
    {
        if (entry.Kind != LogKind.Info) Problems.Add(entry.Text);
    }
}
