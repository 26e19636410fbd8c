/*
 * Renders a named scene or a single figure through a hidden window and saves the result. Both
 * public ways in hand Save a function that builds the view, and Save calls it with a Workshop
 * reading from content/figures, relative to the working directory. The figures are prepared on the
 * renderer before the capture.
 */
using Engine.Desktop;
using Engine.Figures;
using Engine.Rendering;

namespace Preview.Scenes;

/// <summary>Draws scenes and figures of the game into files, without showing a window.</summary>
public static class ScenePicture
{
    private const int Samples = 4;

    private static readonly Dictionary<string, Func<Workshop, StageView>> Scenes = new()
    {
        ["hub"] = Courtyard.Make,
    };

    public static IEnumerable<string> Names => Scenes.Keys;

    public static void SaveScene(string name, string file)
    {
        if (!Scenes.TryGetValue(name, out var make)) throw new ArgumentException($"there is no scene {name}");
        Save(make, file, 1280, 720);
    }

    /// <summary>
    /// The aspect of 1 belongs to the square 720x720; change them together, or Portrait frames for
    /// the wrong shape.
    /// </summary>
    public static void SaveFigure(string name, string file) => Save(shop => Portrait.Make(shop, name, 1), file, 720, 720);

    private static void Save(Func<Workshop, StageView> make, string file, int width, int height)
    {
        using var window = new GameWindow(new WindowOptions("Preview", IsHidden: true, Quality: Engine.Desktop.Drawing.Quality.Fine));
        var view = make(new Workshop(Path.Combine("content", "figures"), FigureProfile.Fine));
        var list = new DrawList();
        list.Add(view, new Area(0, 0, width, height));
        foreach (var figure in view.Stage.Figures) window.Renderer.Prepare(figure.Figure);
        window.Renderer.PrepareAll();
        window.Capture(list, width, height, Samples).Save(file);
    }
}
