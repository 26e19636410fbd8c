using Engine.Objects;
using R3;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>Lets a fighter flash when they are hurt, and a hero red by what players could have answered: red is the colour of that.</summary>
public sealed class EntityHitEffect : Behaviour
{
    public void SetHitConfig(EntityHitEffectConfig config)
    {
        if (!config.FlashOnHit || Object.Get<BaseStats>() is not { } stats
            || Object.Get<EntityMaterialsController>() is not { } materialsController) return;
        Keep(stats.OnHealthChanged.Where(static change => change.Delta < 0)
            .Subscribe(change => materialsController.StartHitFlashEffect(isWound: change is { IsWound: true, Source.IsUnannounced: false })));
    }
}
