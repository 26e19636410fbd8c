using Engine.Desktop;
using Engine.Desktop.Drawing;
using Engine.Figures;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Host;

namespace Tours;

/// <summary>Draws what a game in memory shows into files, with the renderer of the real window.</summary>
internal sealed class Photographer(WindowlessGame game, string folder) : IDisposable
{
    private const int Samples = 4;

    private readonly GameWindow _window = new(new WindowOptions("Tours", IsHidden: true, Quality: DrawingQuality.Fine));
    private readonly DrawList _picture = new();

    /// <summary>What stands still is painted at its true size when it is drawn for the second time.</summary>
    public void TakeAtRest(string name, Vector2 size)
    {
        GameScreen.Size = size;
        game.WaitFor(() => game.Loop.Scenes.FindAll<Model>().TrueForAll(static model => !model.Runs || model.Ready.IsCompleted));
        for (int i = 0; i < 3; i++)
        {
            game.Frame();
            game.Host.Draw(_picture);
        }
        Take($"{name}-{size.X}x{size.Y}");
        GameScreen.Size = GameScreen.Design;
        game.Frame();
    }

    public void Take(string name)
    {
        game.Host.Draw(_picture);
        foreach (var batch in _picture.Batches)
            batch.View?.Stage.Figures.ForEach(figure => _window.Renderer.Prepare(figure.Figure));
        _window.Renderer.PrepareAll();
        _window.Capture(_picture, (int)GameScreen.Width, (int)GameScreen.Height, Samples).Save(Path.Combine(folder, name + ".png"));
    }

    public void Dispose() => _window.Dispose();
}
