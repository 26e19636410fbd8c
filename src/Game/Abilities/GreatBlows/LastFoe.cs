using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// A fight that is decided should be over soon, and players are the ones who end it. Whoever is left of several foes, alone or with nobody who has a
/// great blow, forgets to look out: all blows strike harder, and any card that leaves it less than two fifths of its health brings it down. Once
/// alone it also stands open at that point, if its great blow was seen or there is no time left for that, and does nothing great any more.
/// Nobody waits for those who have nothing to ask for once the others are gone: they fall to the next plain blows.
/// </summary>
public sealed class LastFoe : Behaviour
{
    /// <summary>
    /// The share of its health that a card may leave it, and it falls all the same: in the middle of a fight, and when that is decided.
    /// </summary>
    private const float NearlyBeaten = 0.2f, AsGoodAsBeaten = 0.4f;

    /// <summary>The defence that it loses with its friends.</summary>
    private const float Guard = 65;

    /// <summary>By how much harder plain blows strike it once it is as good as beaten, or has nothing to ask for.</summary>
    private const float Frailty = 4;

    /// <summary>The share that they leave to a card which is on its way, or ready, and the seconds for which they wait for a press.</summary>
    private const float LeftToCard = 0.12f, Patience = 3;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private BaseStats _owner = null!;
    private bool _hadFriends, _hadLoudFriend, _isLeft;
    private float _waited;

    /// <summary>Whether it has a great blow. None before anybody asked.</summary>
    private bool? _isLoud;

    private bool IsLoud => _isLoud ??= GreatBlows.Of(_owner).Any();

    /// <summary>Whether it still asks players for something.</summary>
    private bool MayAsk => IsLoud && (!GreatBlows.IsAboutToFall(_owner) || GreatBlows.WindsUp(_owner));

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnFrame()
    {
        if (_owner.IsDead || Array.IndexOf(_combatService.ActiveEnemies, _owner) < 0) return;
        _hadFriends |= _combatService.AllEnemies.Length > 1; // whoever comes out of a fallen friend had one too
        bool hasLoudFriend = HasFriend(onlyLoud: true);
        _hadLoudFriend |= hasLoudFriend;
        bool mayBeLeft = _hadFriends && !_combatService.AreMoreComing, isAlone = mayBeLeft && !HasFriend(onlyLoud: false);
        bool isLeft = isAlone || (mayBeLeft && !MayAsk && !hasLoudFriend);
        _owner.FallsToCardsAt = isLeft ? AsGoodAsBeaten : NearlyBeaten;
        if (isLeft && !_isLeft) _owner.AddStatModifier(Stat.Defense, -Guard, isMultiplier: false, modifyBase: false);
        _isLeft |= isLeft;
        bool isBeaten = isLeft && !_owner.IsThing && _owner.HealthShare <= AsGoodAsBeaten;
        if (isBeaten) _waited += GameTime.Delta;
        _owner.Frailty = isBeaten || (isLeft && !IsLoud && _hadLoudFriend) ? Frailty : 1;
        _owner.KeptForCard = isBeaten && isAlone && MayCardEndIt() ? LeftToCard : 0;
        if (!isAlone || _owner.HealthShare > AsGoodAsBeaten || GreatBlows.FindOpening(_owner) != null
            || GreatBlows.IsAnyWoundUp(_combatService)
            || !(GreatBlows.IsAboutToFall(_owner) || GreatBlows.TurnsOf(_owner).Any(static blow => blow.WasSeen))) return;
        GreatBlows.Tire(_owner, isWornOut: true);
    }

    /// <summary>It is asked in every frame and uses no memory.</summary>
    private bool MayCardEndIt()
    {
        var party = _partyService.LocalPlayerPartyValue;
        if (CardsUnderWay.Exist(party)) return true;
        if (_waited > Patience || !IsLoud) return false; // nothing tells players to press one for whoever cannot stand open
        foreach (var hero in party?.Members ?? [])
            if (hero.ReadyCard is { } card && (card.TargetType & AbilityTargetType.Enemy) != 0) return true;
        return false;
    }

    /// <summary>Whoever leads a fight counts in any case. Asked in every frame, so it uses no memory.</summary>
    private bool HasFriend(bool onlyLoud)
    {
        foreach (var other in _combatService.ActiveEnemies)
            if (other != _owner && other is { IsDead: false, IsThing: false } && (!onlyLoud || other.Object.Get<LastFoe>() is not { MayAsk: false }))
                return true;
        return false;
    }
}
