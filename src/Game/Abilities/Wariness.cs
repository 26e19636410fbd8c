using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Great foes are not fooled twice in a row: the ability that stopped the last great blow cannot make its maker dizzy until the next one is over.
/// </summary>
public sealed class Wariness : Behaviour
{
    private readonly Event<Unit> _fooled = new();
    private Ability? _known;

    /// <summary>Each time that something has stopped a blow of its owner, which knows it from then on.</summary>
    public Observable<Unit> ObserveFooled => _fooled;

    public bool SeesThrough(Ability ability) => _known?.Guid == ability.Guid;

    protected override void OnStarted()
    {
        var owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;
        foreach (var blow in GreatBlows.Of(owner))
        {
            Keep(GreatBlows.ObserveEnd(blow, AbilityPhase.InProgress).Subscribe(_ => _known = null));
            Keep(GreatBlows.ObserveEnd(blow, AbilityPhase.Cooldown).Subscribe(_ => Learn(owner)));
        }
    }

    private void Learn(BaseStats owner)
    {
        var stun = owner.StatusEffects?.ActiveEffectInstancesValue.LastOrDefault(static effect => effect.StatusEffect.EffectingStat == Stat.Stun);
        _known = (stun?.Source as AbilityModule)?.BaseAbility;
        if (_known != null) _fooled.Publish(Unit.Default);
    }
}
