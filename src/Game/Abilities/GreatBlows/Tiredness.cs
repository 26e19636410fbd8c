using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// No mini-boss falls before all that it had to show was seen, and none shows it before players had the hit that they have earned. And they are as good as beaten long before they fall: then they are out of breath and
/// stand open once, so that the end is worth a card, and comes soon.
/// </summary>
public sealed class Tiredness : Behaviour
{
    /// <summary>The share of its health at which it is out of breath.</summary>
    internal const float AsGoodAsBeaten = 0.15f;

    /// <summary>
    /// Seconds for which nothing hurts it, at most, before a new part of the fight begins. By then any squad has a card ready for that.
    /// </summary>
    private const float LongestHold = 8;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private AbilityGreatBlowChargeModule[] _parts = [];
    private CardsUnderWay _cards = null!;
    private BaseStats _owner = null!;
    private float _held;
    private bool _isTired;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted()
    {
        _parts = GreatBlows.TurnsOf(_owner);
        _cards = new CardsUnderWay(_owner, _partyService);
    }

    protected override void OnFrame()
    {
        if (_owner.IsDead || Array.IndexOf(_combatService.ActiveEnemies, _owner) < 0) return;
        _held = _owner.IsHeld ? _held + GameTime.Delta : 0;
        if (_held > LongestHold) _parts = [];
        float limit = 0;
        foreach (var part in _parts) limit = MathF.Max(limit, part.Holds);
        _owner.Held = _cards.Lower(limit, least: LastStand.Clings, waits: GreatBlows.IsHitOwed(_owner));
        // The new part is its answer to the blow that stopped there: nobody has time to wonder about a lock.
        if (_owner.IsHeld) _parts.MaxBy(static part => part.Holds)!.BeginIfAwaited();
        else if (!_isTired && _owner.HealthShare < AsGoodAsBeaten && !GreatBlows.WindsUp(_owner) && GreatBlows.FindOpening(_owner) == null)
        {
            _isTired = true;
            GreatBlows.Tire(_owner);
        }
    }
}
