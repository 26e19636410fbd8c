using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Praises whoever strikes a foe hard with a card while it stands open, unless a great blow asks for something just then.
/// </summary>
public sealed class OpeningHitBanner : FoeWordBanner
{
    /// <summary>Seconds within which all hits are those of one card.</summary>
    private const float AtOnce = 1.5f;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly PracticeService _practiceService = null!;

    private ProudBlows _proudBlows = null!;
    private double _lastHit = double.NegativeInfinity;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(GreatBlows.ObservePhases(_combatService, GreatBlows.Of)
            .Where(_ => Object.Active && GreatBlows.IsAnyWoundUp(_combatService)).Subscribe(_ => Hide()));
        Keep(GreatBlows.ObserveStopped(_combatService).Subscribe(_ =>
        {
            _lastHit = GameTime.Seconds; // what has stopped it is praised for that
            Hide();
        }));
        Keep(_proudBlows = new ProudBlows(_combatService, _encounterService));
        Keep(_combatService.OnHealthChanged.Subscribe(Follow));
    }

    private void Follow(HealthChangedEvent hit)
    {
        if (hit.Target.IsSheltered) Hide(); // players have to see that
        else if (hit is { Delta: < 0, Source: { HitsOpening: true, AbilityType: { } type }, Target.IsDead: false }
            && type.IsCard() && _proudBlows.Contain(hit))
        {
            if (GameTime.Seconds - _lastHit > AtOnce && !GreatBlows.IsAnyWoundUp(_combatService))
                Show(hit.Target, GreatBlows.WeaknessOf(hit.Target) > 1 && _practiceService.KnowsLateStops ? "Double hit!" : "Great hit!");
            _lastHit = GameTime.Seconds;
        }
    }
}
