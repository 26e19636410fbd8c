using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Great foes are not fooled twice in a row: the card that stopped the last great blow does not stop the next one, unless it is charged. That is
/// learnt only where it leaves players a choice: if somebody else could do it. Once its card says so, that holds while anybody else stands. A blow
/// that asks for something else changes nothing until it is over: players plan for the next red ring.
/// </summary>
public sealed class Wariness : Behaviour
{
    private const float BetweenLooks = 0.1f;

    [Inject] private readonly IPartyService _partyService = null!;

    private readonly Event<Unit> _fooled = new();
    private BaseStats _owner = null!;
    private Ability? _known;

    /// <summary>Whether it has shown that it knows.</summary>
    private bool _isTold;
    private double _nextLook;

    /// <summary>
    /// Each time that something has stopped a blow of its owner, which knows it from then on. Not if nobody else could stop the next one.
    /// </summary>
    public Observable<Unit> ObserveFooled => _fooled;

    /// <summary>Whether this ability cannot make it dizzy now. A great trick always does.</summary>
    public bool HasSeenThrough(Ability ability) => ability.Type != AbilityType.SuperchargeAbility && IsSameTrick(_known, ability);

    /// <summary>The same, once players were told.</summary>
    internal bool Remembers(Ability ability) => _isTold && HasSeenThrough(ability);

    /// <summary>All that a hero's card does is one trick: players see one card, whether or not it is charged.</summary>
    internal static bool IsSameTrick(Ability? known, Ability ability) => known != null && (known.Guid == ability.Guid
        || (known.Type.IsCard() && ability.Type.IsCard() && known.AbilitySource.Character is { } hero && hero == ability.AbilitySource.Character));

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted()
    {
        foreach (var blow in GreatBlows.Of(_owner))
        {
            Keep(GreatBlows.ObserveEnd(blow, AbilityPhase.InProgress).Subscribe(_ => _known = null));
            Keep(GreatBlows.ObserveEnd(blow, AbilityPhase.Cooldown).Subscribe(_ => Learn()));
        }
    }

    /// <summary>Others may still fall or spend their cards until the last moment.</summary>
    protected override void OnFrame()
    {
        if (_known == null || _partyService.LocalPlayerPartyValue is not { } party) return;
        if (GameTime.Seconds < _nextLook) return;
        _nextLook = GameTime.Seconds + BetweenLooks;
        if (FindNextToStop() is not { } blow || !(_isTold ? IsAnybodyElse(_known, blow, party.Members) : IsChoice(_known, blow, party.Members)))
            _known = null;
        else if (!_isTold)
        {
            _isTold = true;
            _fooled.Publish(Unit.Default);
        }
    }

    /// <summary>The next one that asks for a tank, whatever comes before it.</summary>
    private Ability? FindNextToStop() => GreatBlows.FindSoonest(_owner) is { } woundUp && GreatBlows.CallOf(woundUp) == BlowAnswer.Stop ? woundUp
        : GreatBlows.Of(_owner).Where(static blow => GreatBlows.CallOf(blow) == BlowAnswer.Stop).MinBy(static blow => blow.RemainingChargeValue);

    private static bool IsChoice(Ability trick, Ability blow, Character[] heroes)
    {
        var others = GreatBlows.FindHelp(blow, heroes, besides: trick);
        return others >= Help.InTime
            || (others != Help.None && (GreatBlows.FindHelp(blow, heroes) < Help.InTime || GreatBlows.IsAnswered(blow, heroes)));
    }

    /// <summary>Players were told, and may have spent the other card on somebody else since: that was their choice.</summary>
    private static bool IsAnybodyElse(Ability trick, Ability blow, Character[] heroes) =>
        GreatBlows.FindHelp(blow, heroes, besides: trick) != Help.None;

    private void Learn() => (_known, _isTold, _nextLook) = (FindTrick(), false, 0);

    private Ability? FindTrick() => (_owner.StatusEffects?.ActiveEffectInstancesValue
        .LastOrDefault(static effect => effect.StatusEffect.EffectingStat == Stat.Stun)?.Source as AbilityModule)?.BaseAbility;
}
