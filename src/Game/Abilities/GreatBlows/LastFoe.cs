using Engine.Injection;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Whoever is left alone by several foes is as good as beaten long before it falls, so that the end of a fight is worth a card, and comes
/// soon: the card need not take all of its health. Once its great blow was seen it loses heart as well: it stands open and does
/// nothing great any more.
/// </summary>
public sealed class LastFoe : Behaviour
{
    /// <summary>The share of its health below which it does.</summary>
    private const float AsGoodAsBeaten = 0.5f;

    /// <summary>The share that a card may leave it, and it falls all the same: while it has friends, and alone.</summary>
    private const float NearlyBeaten = 0.2f, Beaten = 0.3f;

    [Inject] private readonly CombatService _combatService = null!;

    private BaseStats _owner = null!;
    private bool _hadFriends;

    private bool IsAlone
    {
        get
        {
            if (_combatService.AreMoreComing) return false;
            foreach (var other in _combatService.ActiveEnemies)
                if (other != _owner && other is { IsDead: false, IsThing: false }) return false;
            return true;
        }
    }

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnFrame()
    {
        _hadFriends |= _combatService.AllEnemies.Length > 1; // whoever comes out of a fallen friend had one too
        bool isLeft = _hadFriends && IsAlone;
        _owner.GivesUpAt = isLeft ? Beaten : NearlyBeaten;
        if (!isLeft || _owner.IsDead || _owner.HealthShare > AsGoodAsBeaten || GreatBlows.FindOpening(_owner) != null
            || GreatBlows.IsAnyWoundUp(_combatService) || !GreatBlows.TurnsOf(_owner).Any(static blow => blow.WasSeen)) return;
        GreatBlows.Tire(_owner);
    }
}
