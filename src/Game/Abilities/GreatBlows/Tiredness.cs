using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Mini-bosses last about as long for every squad. None falls before all that it had to show was seen. After a while they tire, and lose health
/// by themselves. And they are as good as beaten long before they fall: then they are out of breath and stand wide open once, so that the end is worth a card,
/// and comes soon.
/// </summary>
public sealed class Tiredness : Behaviour
{
    /// <summary>The share of its health at which it is out of breath.</summary>
    private const float AsGoodAsBeaten = 0.15f;

    /// <summary>Seconds of fighting after which it begins to tire.</summary>
    private const float Stamina = 20;

    /// <summary>The share of full health by which each second from then on costs it more than the one before.</summary>
    private const float Fades = 0.0015f;

    /// <summary>Seconds for which nothing hurts it, at most, before a new part of the fight begins. By then any squad has a card ready for that.</summary>
    private const float LongestHold = 8;

    /// <summary>Seconds from the moment in which nothing hurts it any further until the new part begins: players see why.</summary>
    private const float Pause = 1;

    [Inject] private readonly CombatService _combatService = null!;

    private AbilityGreatBlowChargeModule[] _parts = [];
    private BaseStats _owner = null!;
    private float _fought, _held;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted()
    {
        _parts = GreatBlows.TurnsOf(_owner);
        Keep(Observable.Interval(TimeSpan.FromSeconds(1)).Where(_ => _fought > Stamina).Subscribe(_ => Fade()));
        Keep(_owner.ObserveHealth.Where(_ => !_owner.IsDead && _owner.HealthShare < AsGoodAsBeaten).Take(1)
            .Subscribe(_ => GreatBlows.Tire(_owner)));
    }

    protected override void OnFrame()
    {
        if (_owner.IsDead || Array.IndexOf(_combatService.ActiveEnemies, _owner) < 0) return;
        _fought += GameTime.Delta;
        _held = _owner.IsHeld ? _held + GameTime.Delta : 0;
        if (_held > LongestHold) _parts = [];
        _owner.Held = 0;
        foreach (var part in _parts) _owner.Held = MathF.Max(_owner.Held, part.Holds);
        foreach (var part in _parts) part.CallIfAwaited(Pause);
    }

    /// <summary>It does not fall to that.</summary>
    private void Fade()
    {
        if (_owner.IsHeld || _owner.Shield > 0 || _owner.HealthShare < AsGoodAsBeaten) return;
        float harm = Fades * (_fought - Stamina) * _owner.GetMaxHealth();
        _owner.ModifyHealth(new HealthChangedSource(entity: null, -harm) { IgnoreEvasion = true, IgnoreDefence = true, DrawText = false, PlayHitVFX = false });
    }
}
