using Engine.Figures;
using Engine.Objects;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Talvik.Entities;

public static class EntityVisuals
{
    /// <summary>Creates a fighter's body from their definition, and connects the behaviours that use it.</summary>
    /// <param name="parent">The object under which the body is created.</param>
    public static SceneObject? Create(EntityConfig config, BaseStats stats, SceneObject parent)
    {
        stats.ComponentCache.SetComponentValue(config);
        var model = config.VisualsTemplate?.Root.Copy(parent);
        model?.Order = 0; // whoever looks for the body finds it before the ice that it wears
        stats.ComponentCache.GetCachedComponent<EntityAnimationsHandler>()?.Setup(model);
        stats.ComponentCache.SetComponentValue(model?.GetBelow<SkeletonReferences>(withInactive: true));
        foreach (var part in model?.GetAllBelow<Model>(withInactive: true) ?? [])
            if (part.Object.Get<EntityMaterialsComponent>() == null) part.Object.Add<EntityMaterialsComponent>();
        model?.GetBelow<CharacterAnimationEvent>(withInactive: true)?.SetCharacter(stats.ComponentCache.GetCachedComponent<Character>());
        stats.ComponentCache.GetCachedComponent<EntityHitEffect>()?.SetHitConfig(config.HitConfig);
        stats.ComponentCache.GetCachedComponent<EntityDeathEffect>()?.SetDeathConfig(config.DeathConfig);
        return model;
    }
}
