using Engine.Content;
using Engine.Figures;
using Engine.Figures.Store;
using Engine.Scenery;
using Talvik.Files;

namespace Talvik.Host;

/// <summary>
/// Fills the cache on all processors with what the game otherwise makes at its very first start, while the player waits for it:
/// music, sounds, figures and read art.
/// </summary>
public static class FirstStart
{
    public static void Prepare(GameFolders folders, FigureProfile profile)
    {
        using var content = GameContent.Load(folders.Content, folders.Cache);
        var figures = new FigureStore(content.Figures, profile, folders.Figures);
        Parallel.Invoke(content.Sounds.RenderAll, content.Look.Pictures.Book.ReadAll, () => BuildFigures(content.Assets, figures));
    }

    /// <summary>Scene by scene, since the store follows only the rooms asked for last.</summary>
    private static void BuildFigures(ContentLibrary assets, FigureStore figures)
    {
        foreach (var template in assets.All<Template>())
        {
            BuildFigures(template, figures, withInactive: true);
            while (figures.IsBusy) Thread.Sleep(1);
        }
    }

    /// <summary>Has workers build what stands in a place, before anybody goes there.</summary>
    public static void BuildFigures(Template template, FigureStore figures, bool withInactive = false)
    {
        var light = template.Root.GetBelow<Place>(withInactive: true)?.Light;
        foreach (var model in template.Root.GetAllBelow<Model>(withInactive))
            if (light != null || !model.IsRoom) model.BuildAhead(figures, light?.TowardsSun ?? default);
    }
}
