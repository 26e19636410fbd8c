using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Praises each card that was pressed for a foe who stands open, as its sign had asked, and a great trick the loudest. Not while a great blow asks
/// for something, nor for what a boss hardly feels.
/// </summary>
public sealed class OpeningHitBanner : PraiseBanner
{
    /// <summary>Seconds for which a great trick is praised: as long as its number stands there.</summary>
    private const float TrickStays = 1.3f;

    /// <summary>Whatever was pressed until then has had its praise.</summary>
    private double _praisedUntil = double.NegativeInfinity;

    /// <summary>The latest press, and what whoever leads the fight has lost by it.</summary>
    private (Ability Card, double BegunAt)? _press;
    private float _ofLeader;
    private bool _hitsOpening;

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
        else if (hit is { Delta: < 0, Source.Ability: { } card, Target.IsDead: false } && card.Type.IsCard() && card.BegunAt > _praisedUntil)
            Follow(hit, card);
    }

    /// <summary>Fireworks and whatever bursts count together.</summary>
    private void Follow(HealthChangedEvent hit, Ability card)
    {
        if (_press != (card, card.BegunAt)) (_press, _ofLeader, _hitsOpening) = ((card, card.BegunAt), 0, false);
        _hitsOpening |= hit.Source.HitsOpening;
        _ofLeader += ShareOfBar.LostBy(hit);
        if (!_hitsOpening || (ShareOfBar.IsLeader(hit) && _ofLeader < ShareOfBar.Much)) return;
        _praisedUntil = card.BegunAt;
        if (GreatBlows.IsAnyWoundUp(_combatService)) return;
        bool isTrick = !card.Type.IsUsualCard();
        Speaks = isTrick ? Voice.Loud : Voice.Usual;
        Praise(hit.Target, isTrick ? "Smash hit!" : hit.Source.IsDoubled ? "Double damage!" : "Great hit!", isTrick ? TrickStays : null);
    }
}
