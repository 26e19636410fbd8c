using Engine.Content;
using Talvik.Allegiance;
using Talvik.Controllers;

namespace Talvik.Abilities;

/// <summary>Calls a creature that fights beside its caster for a while.</summary>
public sealed class AbilitySpawnEntityModule : AbilityBaseSpawnEntityModule<SummonedEntity>
{
    /// <summary>Seconds for which the new creature does nothing.</summary>
    [Authored] private float _delayBeforeActive;

    protected override void SetupEntity(SummonedEntity entity, AllegianceGroup? ownerAllegiance)
    {
        base.SetupEntity(entity, ownerAllegiance);
        entity.Setup(AbilitySource);
        entity.IsActive = false;
        WhileThere(_delayBeforeActive, () => entity.IsActive = true);
    }

    protected override void ClearEntity(SummonedEntity entity)
    {
        entity.IsActive = false;
        base.ClearEntity(entity);
    }
}
