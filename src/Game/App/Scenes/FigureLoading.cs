using Engine.Figures;
using Engine.Objects;

namespace Talvik.Scenes;

internal static class FigureLoading
{
    /// <summary>Ends when everything below these objects can be seen. What cannot be built has been reported, and is missed.</summary>
    public static async Task UntilBuilt(IEnumerable<SceneObject> places)
    {
        foreach (var model in places.SelectMany(static place => place.GetAllBelow<Model>()).ToArray())
            await model.Ready.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
    }
}
