using Engine.Objects;
using Talvik.Characters.Animations;
using Talvik.Characters.Skeletons;
using Talvik.Characters.Stats;

namespace Talvik.Characters;

public static class EntityVisuals
{
    /// <summary>Gives a fighter the body that is written about them, and tells the parts that work with it.</summary>
    /// <param name="parent">What the body hangs on.</param>
    public static SceneObject? Create(EntityConfig config, BaseStats stats, SceneObject parent)
    {
        stats.ComponentCache.SetComponentValue(config);
        var model = config.VisualsTemplate?.Root.Copy(parent);
        stats.ComponentCache.GetCachedComponent<EntityAnimationsHandler>()?.Setup(model);
        stats.ComponentCache.SetComponentValue(model?.GetBelow<SkeletonReferences>(withInactive: true));
        // STAND-IN: the effects of being hit and of falling take their settings here, and the body its materials
        return model;
    }
}
