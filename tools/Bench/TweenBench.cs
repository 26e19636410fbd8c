using Engine.Objects;
using Talvik.Common.Tween;
using Talvik.Host;

namespace Bench;

/// <summary>What 10,000 authored animations cost that all move at once.</summary>
internal sealed class TweenBench(GameFolders folders)
{
    private const int Count = 10_000;
    private const float FrameTime = 1 / 60f;

    public void Run()
    {
        using var content = GameContent.Load(folders.Content);
        using var game = new GameHost(content, new HostOptions { Folders = folders });
        game.Loop.Scenes.Create("tweens", game.Container.CreateChild());
        void Frame() => game.Step(FrameTime);
        double empty = Work.Time(100, Frame);

        var template = content.Assets.Get<Engine.Content.Template>("templates/tests/tween").Root;
        for (int i = 0; i < Count; i++) template.Copy().Get<Tweener>()!.Play();
        for (int i = 0; i < 60; i++) Frame();
        Figures.Print("tweens-10000", Work.Time(100, Frame) - empty, "ms");
        Figures.Print("tweens-alloc", Work.Memory(100, Frame), "bytes");
    }
}
