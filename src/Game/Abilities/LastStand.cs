using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Great bosses fall only when all that they had to show was seen: however hard a blow, it stops where something new begins. And they do not fall to a
/// plain blow. With next to nothing left they stand wide open and wait for a card: the end of a long fight belongs to the player. Whoever lets that moment
/// pass has the squad end it.
/// </summary>
public sealed class LastStand : Behaviour
{
    /// <summary>The share of its full health that only a card takes.</summary>
    private const float Rest = 0.03f;

    /// <summary>Seconds for which it waits, and for which it is held: in its storm each blow could have been answered by then.</summary>
    private const float Patience = 9, LongestHold = 20;

    private AbilityGreatBlowChargeModule[] _parts = [];
    private AbilityStormModule? _storm;
    private BaseStats _owner = null!;
    private float _waited;
    private bool _isOpen;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted()
    {
        _owner.LeftToCards = Rest;
        Ability[] abilities = [.. _owner.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities ?? []];
        _parts = [.. abilities.Select(static ability => ability.ChargeModule).OfType<AbilityGreatBlowChargeModule>()];
        _storm = abilities.SelectMany(static ability => ability.OnCastModules).OfType<AbilityStormModule>().FirstOrDefault();
        _owner.Held = FindHold();
    }

    protected override void OnFrame()
    {
        if (_owner.IsDead || _owner.LeftToCards == 0) return;
        _owner.Held = FindHold();
        if (_owner.HealthShare > MathF.Max(Rest, _owner.Held) + 0.001f)
        {
            _waited = 0;
            return;
        }
        _waited += GameTime.Delta;
        if (_owner.Held > 0) Hold();
        else if (!_isOpen)
        {
            (_isOpen, _waited) = (true, 0);
            GreatBlows.Tire(_owner);
        }
        else if (_waited > Patience) _owner.LeftToCards = 0;
    }

    private float FindHold()
    {
        float hold = _storm?.Holds ?? 0;
        foreach (var part in _parts) hold = MathF.Max(hold, part.Holds);
        return hold;
    }

    /// <summary>Its storm comes next: nobody is told to hit hard what cannot be hurt before that.</summary>
    private void Hold()
    {
        if (_owner.Held == _storm?.Holds && GreatBlows.FindOpening(_owner) is { } opening) _owner.StatusEffects!.RemoveStatusEffect(opening.StatusEffect);
        if (_waited > LongestHold) _owner.LeftToCards = _owner.Held = 0;
    }
}
