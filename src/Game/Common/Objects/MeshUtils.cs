using Engine.Figures;
using Engine.Objects;

namespace Talvik.Common.Objects;

/// <summary>Prepares figures that stand inside the interface.</summary>
public static class MeshUtils
{
    /// <summary>Does nothing: figures take their light from their stage, and there are no probes to switch off.</summary>
    public static void DisableLightProbes(SceneObject target)
    {
    }

    /// <summary>Moves everything that is drawn in or below the object to a layer, also what is hidden now.</summary>
    public static void SetMeshLayer(SceneObject target, int layer)
    {
        foreach (var model in target.GetAllBelow<Model>(withInactive: true)) model.Object.Layer = layer;
    }
}
