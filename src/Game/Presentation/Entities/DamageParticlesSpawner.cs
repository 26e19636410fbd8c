using Engine.Content;
using Engine.Objects;
using R3;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Presentation.Entities;

/// <summary>Lets something fly off a body that is hurt: lint, splinters, sand.</summary>
public sealed class DamageParticlesSpawner : Behaviour
{
    /// <summary>Template of the particles of a hit, which must remove itself.</summary>
    [Authored] private Template? _damageParticles;

    private BaseStats _baseStats = null!;

    public EntityComponentCache ComponentCache { get; private set; } = null!;

    protected override void OnCreated()
    {
        _baseStats = Object.GetAbove<BaseStats>()!;
        ComponentCache = EntityComponentCache.CreateCache(_baseStats);
    }

    protected override void OnStarted() => Keep(_baseStats.OnHealthChanged
        .Where(static change => change is { Delta: < 0, Target.IsOffWithLoot: false })
        .Subscribe(change => _damageParticles?.Root.Copy(change.Target.Transform.Position, Quaternion.Identity, Object)));
}
