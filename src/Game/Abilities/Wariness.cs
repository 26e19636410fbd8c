using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Great foes are not fooled twice in a row: the ability that stopped the last great blow cannot make its maker dizzy until the next one is over.
/// And behind a shield nothing makes them dizzy; whoever breaks it while they wind up a great blow stops that blow.
/// </summary>
public sealed class Wariness : Behaviour
{
    private readonly Event<Unit> _fooled = new();
    private BaseStats _owner = null!;
    private Ability? _known;

    /// <summary>Each time that something has stopped a blow of its owner, which knows it from then on.</summary>
    public Observable<Unit> ObserveFooled => _fooled;

    public bool IsShielded => _owner.Shield > 0;

    /// <summary>Whether it remembers what stopped its last great blow.</summary>
    public bool KnowsTrick => _known != null;

    /// <summary>Whether this ability cannot make it dizzy now.</summary>
    public bool Withstands(Ability ability) => IsShielded || HasSeenThrough(ability);

    public bool HasSeenThrough(Ability ability) => _known?.Guid == ability.Guid;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted()
    {
        Keep(_owner.ObserveShield.Pairwise().Where(static shield => shield is { Previous: > 0, Current: <= 0 })
            .Subscribe(_ => GreatBlows.FindSoonest(_owner)?.Cancel()));
        foreach (var blow in GreatBlows.Of(_owner))
        {
            Keep(GreatBlows.ObserveEnd(blow, AbilityPhase.InProgress).Subscribe(_ => _known = null));
            Keep(GreatBlows.ObserveEnd(blow, AbilityPhase.Cooldown).Subscribe(_ => Learn()));
        }
    }

    private void Learn()
    {
        var stun = _owner.StatusEffects?.ActiveEffectInstancesValue.LastOrDefault(static effect => effect.StatusEffect.EffectingStat == Stat.Stun);
        _known = (stun?.Source as AbilityModule)?.BaseAbility;
        if (_known != null) _fooled.Publish(Unit.Default);
    }
}
