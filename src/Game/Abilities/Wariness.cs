using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Great foes are not fooled twice in a row: the ability that stopped the last great blow cannot make its maker dizzy until the next one is over.
/// Players plan by that, so it stays true although the others who stop blows are recharging. What the squad has nothing to exchange for is only
/// learnt if the next blow asks for something else, and works again once everybody has fallen who had another answer. And behind a shield nothing
/// makes them dizzy; whoever breaks it while they wind up a great blow stops that blow.
/// </summary>
public sealed class Wariness : Behaviour
{
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly Event<Unit> _fooled = new(), _forgets = new();
    private BaseStats _owner = null!;
    private Ability? _known;

    /// <summary>Each time that something has stopped a blow of its owner, which knows it from then on.</summary>
    public Observable<Unit> ObserveFooled => _fooled;

    /// <summary>Each time that it lets the same thing stop it again, because there is nothing else.</summary>
    public Observable<Unit> ObserveForgets => _forgets;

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

    /// <summary>Others may fall until the last moment.</summary>
    protected override void OnFrame()
    {
        if (_known == null || GreatBlows.FindSoonest(_owner) is not { } blow || GreatBlows.AnswerTo(blow) != BlowAnswer.Stop || !IsIrreplaceable(_known)) return;
        _known = null;
        _forgets.Publish(Unit.Default);
    }

    private void Learn()
    {
        var stun = _owner.StatusEffects?.ActiveEffectInstancesValue.LastOrDefault(static effect => effect.StatusEffect.EffectingStat == Stat.Stun);
        _known = (stun?.Source as AbilityModule)?.BaseAbility;
        if (_known != null && IsIrreplaceable(_known) && !GreatBlows.AsksForSomethingElseNext(_owner)) _known = null;
        if (_known != null) _fooled.Publish(Unit.Default);
    }

    private bool IsIrreplaceable(Ability trick) => GreatBlows.IsOnlyStopper(trick, _partyService.LocalPlayerPartyValue?.Members ?? []);
}
