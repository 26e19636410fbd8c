using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>Praises whoever plays a card on a foe that stands open.</summary>
public sealed class OpeningHitBanner : HeadBanner
{
    /// <summary>In units, of what bursts behind the words.</summary>
    private const float HalfWidth = 95;

    /// <summary>Seconds within which all hits are those of one card.</summary>
    private const float AtOnce = 1.5f;

    [Inject] private readonly CombatService _combatService = null!;

    private double _lastHit = double.NegativeInfinity;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(GreatBlows.ObserveStopped(_combatService).Subscribe(_ =>
        {
            _lastHit = GameTime.Seconds; // what has stopped it is praised for that
            Hide();
        }));
        Keep(_combatService.OnHealthChanged.Where(static hit => hit is { Delta: < 0, Source: { HitsOpening: true, AbilityType: { } type }, Target.IsDead: false }
            && type.IsCard()).Subscribe(hit =>
            {
                if (GameTime.Seconds - _lastHit > AtOnce && TryPlace(hit.Target, HalfWidth)) Show(inGameTime: true);
                _lastHit = GameTime.Seconds;
            }));
    }
}
