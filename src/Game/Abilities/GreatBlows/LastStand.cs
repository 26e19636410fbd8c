using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Great bosses fall only when all that they had to show was seen: however hard a blow, it stops where something new begins. When they seem beaten they get
/// up once more for a last great blow. And they do not fall to a plain blow. With next to nothing left they stand wide open and wait for a card: the end of
/// a long fight belongs to the player. Whoever lets that moment pass has the squad end it.
/// </summary>
public sealed class LastStand : Behaviour
{
    /// <summary>The share of its full health that only a card takes.</summary>
    private const float Rest = 0.03f;

    /// <summary>Seconds for which it waits, and for which it is held: in its storm each blow could have been answered by then.</summary>
    private const float Patience = 9, LongestHold = 20;

    /// <summary>The share with which it gets up for its last great blow, and the seconds before that begins.</summary>
    private const float Clings = 0.05f, Breath = 0.5f;

    /// <summary>Seconds of its opening after the storm that it leaves at the latest: whoever has no card for it is not to wait for long.</summary>
    private const float RestOfOpening = 2;

    private AbilityGreatBlowChargeModule[] _parts = [];

    /// <summary>Its last great blow, for as long as that is still to come.</summary>
    private AbilityGreatBlowChargeModule? _last;
    private AbilityStormModule? _storm;
    private BaseStats _owner = null!;
    private float _waited;
    private bool _isOpen, _isUp;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted()
    {
        _owner.LeftToCards = Rest;
        Ability[] abilities = [.. _owner.ComponentCache.GetCachedComponent<AbilitySet>()?.Abilities ?? []];
        _parts = [.. abilities.Select(static ability => ability.ChargeModule).OfType<AbilityGreatBlowChargeModule>()];
        _storm = abilities.SelectMany(static ability => ability.OnCastModules).OfType<AbilityStormModule>().FirstOrDefault();
        _last = Array.Find(_parts, static part => part.IsLast);
        if (_last is { BaseAbility: var blow })
            Keep(GreatBlows.ObserveEnd(blow, AbilityPhase.Cooldown).Merge(GreatBlows.ObserveEnd(blow, AbilityPhase.InProgress)).Subscribe(_ => _last = null));
        _owner.Held = FindHold();
    }

    protected override void OnFrame()
    {
        if (_owner.IsDead || _owner.LeftToCards == 0) return;
        _owner.Held = FindHold();
        if (_storm is { Storm.IsOver: true } && (GreatBlows.FindOpening(_owner)?.DurationLeft ?? 0) < RestOfOpening) GetUp();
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
        float hold = MathF.Max(_storm?.Holds ?? 0, _last == null ? 0 : Clings);
        foreach (var part in _parts) hold = MathF.Max(hold, part.Holds);
        return hold;
    }

    /// <summary>Its storm comes next, or its last blow: nobody is told to hit hard what cannot be hurt before that.</summary>
    private void Hold()
    {
        bool isLast = _last != null && _owner.Held == Clings;
        if ((isLast || _owner.Held == _storm?.Holds) && GreatBlows.FindOpening(_owner) is { } opening) _owner.StatusEffects!.RemoveStatusEffect(opening.StatusEffect);
        if (isLast) GetUp();
        if (_waited > LongestHold) _owner.LeftToCards = _owner.Held = 0;
    }

    private void GetUp()
    {
        if (_isUp) return;
        _isUp = true;
        _last?.Call(Breath);
    }
}
