using Engine.Injection;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Whoever is left alone by several foes is as good as beaten long before it falls. Once its great blow was seen it loses heart: it stands wide open and does
/// nothing great any more, so that the end of a fight is worth a card, and comes soon.
/// </summary>
public sealed class LastFoe : Behaviour
{
    /// <summary>The share of its health below which it does.</summary>
    private const float AsGoodAsBeaten = 0.5f;

    [Inject] private readonly CombatService _combatService = null!;

    private BaseStats _owner = null!;
    private bool _hadFriends;

    private bool IsAlone => !_combatService.AreMoreComing
        && !Array.Exists(_combatService.ActiveEnemies, other => other != _owner && other is { IsDead: false, IsThing: false });

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnFrame()
    {
        _hadFriends |= _combatService.ActiveEnemies.Length > 1;
        if (!_hadFriends || _owner.IsDead || _owner.HealthShare > AsGoodAsBeaten || GreatBlows.FindOpening(_owner) != null || !IsAlone
            || GreatBlows.IsAnyWoundUp(_combatService) || !GreatBlows.TurnsOf(_owner).Any(static blow => blow.WasSeen)) return;
        GreatBlows.Tire(_owner);
    }
}
