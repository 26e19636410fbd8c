using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Settings;
using Talvik.Stats;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Fight;

/// <summary>
/// A great boss's storm is the peak of its fight, and has a rule of its own. As it breaks the fight holds still, with nothing else in sight than its
/// maker, until everybody has read what ends it. Nothing hurts the squad before its first question was asked and the time for that is over.
/// </summary>
public sealed class StormBreakService : IDisposable
{
    /// <summary>Real seconds. Whoever is in a hurry has read it before.</summary>
    private const float Usual = 3.4f, Hurried = 1.4f;

    /// <summary>Factor on the game's speed meanwhile.</summary>
    private const float Pace = 0.04f;

    private readonly CombatService _combatService;
    private readonly SettingsService _settingsService;
    private readonly UIService _uiService;
    private readonly SlowMoment _hold;
    private readonly CurrentValue<BaseStats?> _maker = new(null);
    private readonly CompositeDisposable _subscriptions = [];

    public StormBreakService(CombatService combatService, SettingsService settingsService, TimeService timeService, UIService uiService)
    {
        (_combatService, _settingsService, _uiService, _hold) = (combatService, settingsService, uiService, new SlowMoment(timeService));
        var first = Storm.Observe(combatService).Select(static storm => storm is { IsOver: false } ? storm.Blows[0] : null).DistinctUntilChanged();
        _subscriptions.Add(first.Subscribe(blow =>
        {
            End();
            if (blow != null) Hold().Detach();
        }));
        _subscriptions.Add(first.Select(static blow => blow == null ? Observable.Return(false) : IsToCome(blow)).Switch()
            .Subscribe(isPeace => combatService.HoldsStill = isPeace));
    }

    /// <summary>Whose storm breaks just now.</summary>
    public Observable<BaseStats?> ObserveMaker => _maker;

    public void Dispose()
    {
        _subscriptions.Dispose();
        End();
    }

    private static Observable<bool> IsToCome(Ability blow) => GreatBlows.ObserveEnd(blow, AbilityPhase.Cooldown)
        .Merge(GreatBlows.ObserveEnd(blow, AbilityPhase.InProgress)).Take(1).Select(static _ => false).Prepend(true);

    private async Task Hold()
    {
        _combatService.ClearShowTime();
        _uiService.SetHudVisibility(HudElement.None);
        _uiService.BlockInput(this, block: true); // a card pressed now would be lost
        _maker.Value = _combatService.ActiveEnemies.First(static foe => Storm.Of(foe) != null);
        await _hold.Play(Pace, _settingsService.IsHurried ? Hurried : Usual);
        End();
    }

    private void End()
    {
        _hold.End();
        if (_maker.Value == null) return;
        _maker.Value = null;
        _uiService.SetHudVisibility(HudElement.All);
        _uiService.BlockInput(this, block: false);
    }
}
