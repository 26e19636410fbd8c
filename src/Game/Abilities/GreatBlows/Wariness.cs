using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Great foes are not fooled twice in a row: the card that stopped the last great blow, charged or not, cannot make its maker dizzy until the next one is over.
/// What the squad has nothing to exchange for is only learnt if the next blow asks for something else. If nobody else is left who could stop that
/// one, it works again: no great blow comes that nobody can do anything about. But it only saves the squad, and its maker does not stand open after
/// it.
/// </summary>
public sealed class Wariness : Behaviour
{
    private const float BetweenLooks = 0.1f;

    [Inject] private readonly IPartyService _partyService = null!;

    private readonly Event<Unit> _fooled = new(), _forgets = new();
    private BaseStats _owner = null!;
    private Ability? _known;

    /// <summary>What it lets pass once more, although it knows it.</summary>
    private Ability? _repeated;

    /// <summary>Whether it has shown that it knows.</summary>
    private bool _isTold;
    private double _nextLook;

    /// <summary>Each time that something has stopped a blow of its owner, which knows it from then on. Not if nobody else could stop the next one.</summary>
    public Observable<Unit> ObserveFooled => _fooled;

    /// <summary>Each time that it lets the same thing stop it again, at a price, because there is nothing else.</summary>
    public Observable<Unit> ObserveForgets => _forgets;

    /// <summary>Whether this ability cannot make it dizzy now.</summary>
    public bool HasSeenThrough(Ability ability) => IsSameTrick(_known, ability);

    /// <summary>Whether this ability stops its next great blow, but only just.</summary>
    public bool HasSeenBefore(Ability ability) => IsSameTrick(_repeated, ability);

    /// <summary>Whether that is what has just made it dizzy.</summary>
    internal bool IsFooledAgain => FindTrick() is { } trick && HasSeenBefore(trick);

    /// <summary>All that a hero's card does is one trick: players see one card, whether or not it is charged.</summary>
    internal static bool IsSameTrick(Ability? known, Ability ability) => known != null && (known.Guid == ability.Guid
        || (known.Type.IsCard() && ability.Type.IsCard() && known.AbilitySource.Character is { } hero && hero == ability.AbilitySource.Character));

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted()
    {
        foreach (var blow in GreatBlows.Of(_owner))
        {
            Keep(GreatBlows.ObserveEnd(blow, AbilityPhase.InProgress).Subscribe(_ => _known = _repeated = null));
            Keep(GreatBlows.ObserveEnd(blow, AbilityPhase.Cooldown).Subscribe(_ => Learn()));
        }
    }

    /// <summary>
    /// It forgets as soon as nobody is left for the next blow, so that cards don't change their word when that begins. Others may still fall or spend
    /// theirs until the last moment.
    /// </summary>
    protected override void OnFrame()
    {
        if (_known == null || _partyService.LocalPlayerPartyValue is not { } party) return;
        if (GameTime.Seconds < _nextLook) return;
        _nextLook = GameTime.Seconds + BetweenLooks;
        var next = GreatBlows.FindNext(_owner);
        bool asksToStop = GreatBlows.CallOf(next) == BlowAnswer.Stop;
        var others = GreatBlows.FindHelp(next, party.Members, besides: _known);
        if (!_isTold && asksToStop && others == Help.None) _known = _repeated = null;
        else if (asksToStop && others < Help.InTime && GreatBlows.FindHelp(next, party.Members) >= Help.InTime && !GreatBlows.IsAnswered(next, party.Members))
        {
            _repeated = Storm.Has(next) ? null : _known; // whoever ends a storm finds its maker open, as they were told
            _known = null;
            if (_repeated != null) _forgets.Publish(Unit.Default);
        }
        else if (!_isTold)
        {
            (_isTold, _repeated) = (true, null);
            _fooled.Publish(Unit.Default);
        }
    }

    private void Learn() => (_known, _isTold, _nextLook) = (FindTrick(), false, 0);

    private Ability? FindTrick() => (_owner.StatusEffects?.ActiveEffectInstancesValue
        .LastOrDefault(static effect => effect.StatusEffect.EffectingStat == Stat.Stun)?.Source as AbilityModule)?.BaseAbility;
}
