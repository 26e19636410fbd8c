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
/// maker, until everybody has read what ends it.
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
    private readonly IDisposable _subscription;

    public StormBreakService(CombatService combatService, SettingsService settingsService, TimeService timeService, UIService uiService)
    {
        (_combatService, _settingsService, _uiService, _hold) = (combatService, settingsService, uiService, new SlowMoment(timeService));
        _subscription = Storm.Observe(combatService).Select(static storm => storm is { IsOver: false }).DistinctUntilChanged().Subscribe(rages =>
        {
            End();
            if (rages) Hold().Detach();
        });
    }

    /// <summary>Whose storm breaks just now.</summary>
    public Observable<BaseStats?> ObserveMaker => _maker;

    public void Dispose()
    {
        _subscription.Dispose();
        End();
    }

    private async Task Hold()
    {
        _combatService.ClearShowTime();
        _uiService.SetHudVisibility(HudElement.None);
        _uiService.BlockInput(this, block: true); // a card pressed now would be lost
        _combatService.HoldsStill = true;
        _maker.Value = _combatService.ActiveEnemies.First(static foe => Storm.Of(foe) != null);
        await _hold.Play(Pace, _settingsService.IsHurried ? Hurried : Usual);
        End();
    }

    private void End()
    {
        _hold.End();
        if (_maker.Value == null) return;
        _combatService.HoldsStill = false;
        _maker.Value = null;
        _uiService.SetHudVisibility(HudElement.All);
        _uiService.BlockInput(this, block: false);
    }
}
