using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Praises each card that was pressed for a foe who stands open, as its sign had asked, unless a great blow asks for something just then.
/// </summary>
public sealed class OpeningHitBanner : PraiseBanner
{
    /// <summary>Whatever was pressed until then has had its praise.</summary>
    private double _praisedUntil = double.NegativeInfinity;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(GreatBlows.ObservePhases(_combatService, GreatBlows.Of)
            .Where(_ => Object.Active && GreatBlows.IsAnyWoundUp(_combatService)).Subscribe(_ => Hide()));
        Keep(GreatBlows.ObserveStopped(_combatService).Subscribe(_ =>
        {
            _praisedUntil = GameTime.Seconds; // what has stopped it is praised for that
            Hide();
        }));
        Keep(_combatService.OnHealthChanged.Subscribe(Follow));
    }

    private void Follow(HealthChangedEvent hit)
    {
        if (hit.Target.IsSheltered) Hide(); // players have to see that
        else if (hit is { Delta: < 0, Source: { HitsOpening: true, Ability: { } card }, Target.IsDead: false }
            && card.Type.IsUsualCard() && card.BegunAt > _praisedUntil) // a great trick has its number there
        {
            _praisedUntil = card.BegunAt;
            if (!GreatBlows.IsAnyWoundUp(_combatService)) Praise(hit.Target, hit.Source.IsDoubled ? "Double damage!" : "Great hit!");
        }
    }
}
