using Engine.Objects;
using R3;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Mini-bosses are as good as beaten long before they fall. Then they are out of breath and stand wide open once, so that the end is worth a card, and
/// comes soon.
/// </summary>
public sealed class Tiredness : Behaviour
{
    /// <summary>The share of its health at which that happens.</summary>
    private const float AsGoodAsBeaten = 0.15f;

    protected override void OnStarted()
    {
        var owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;
        Keep(owner.ObserveHealth.Where(_ => !owner.IsDead && owner.HealthShare < AsGoodAsBeaten).Take(1)
            .Subscribe(_ => GreatBlows.Tire(owner)));
    }
}
