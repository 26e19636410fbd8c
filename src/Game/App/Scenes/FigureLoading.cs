using Engine.Figures;
using Engine.Objects;

namespace Talvik.Scenes;

internal static class FigureLoading
{
    /// <summary>Ends when all figures below these objects are built. One that fails has been logged and is skipped.</summary>
    public static async Task UntilBuilt(IEnumerable<SceneObject> places)
    {
        foreach (var model in places.SelectMany(static place => place.GetAllBelow<Model>()).ToArray())
            await model.Ready.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
    }
}
