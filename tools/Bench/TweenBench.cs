/*
 * Times 100 frames of a windowless game, first with an empty scene and then with the playing
 * copies of one template. The difference is the cost of the tweens, while the bytes are those of
 * the whole frame.
 */
using Engine.Objects;
using Talvik.Common.Tween;
using Talvik.Files;
using Talvik.Host;

namespace Bench;

/// <summary>What 10,000 authored animations cost that all move at once.</summary>
internal sealed class TweenBench(GameFolders folders)
{
    private const int Count = 10_000;

    public void Run()
    {
        using var game = new WindowlessGame(new WindowlessOptions(folders.Content));
        game.Loop.Scenes.Create("tweens", game.Host.Container.CreateChild());
        double empty = Work.Time(100, game.Frame);

        var template = game.Asset<Engine.Content.Template>("templates/tests/tween").Root;
        for (int i = 0; i < Count; i++) template.Copy().Get<Tweener>()!.Play();
        // These sixty frames go unmeasured, so work done only as the copies start stays out of
        // both figures.
        for (int i = 0; i < 60; i++) game.Frame();
        Figures.Print("tweens-10000", Work.Time(100, game.Frame) - empty, "ms");
        Figures.Print("tweens-alloc", Work.Memory(100, game.Frame), "bytes");
    }
}
