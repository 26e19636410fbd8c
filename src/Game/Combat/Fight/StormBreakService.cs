using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Common.Streams;
using Talvik.Settings;
using Talvik.Stats;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Fight;

/// <summary>
/// A great boss's storm is the peak of its fight, and has a rule of its own. As it breaks the fight holds still, with nothing else in sight than its maker,
/// until everybody has read what ends it.
/// </summary>
public sealed class StormBreakService : IDisposable
{
    /// <summary>Real seconds. Whoever is in a hurry has read it before.</summary>
    private const float Usual = 3.4f, Hurried = 1.4f;

    /// <summary>Factor on the game's speed meanwhile.</summary>
    private const float Pace = 0.04f;

    private readonly CombatService _combatService;
    private readonly SettingsService _settingsService;
    private readonly TimeService _timeService;
    private readonly UIService _uiService;
    private readonly CurrentValue<BaseStats?> _maker = new(null);
    private readonly IDisposable _subscription;
    private CancellationTokenSource? _hold;

    public StormBreakService(CombatService combatService, SettingsService settingsService, TimeService timeService, UIService uiService)
    {
        (_combatService, _settingsService, _timeService, _uiService) = (combatService, settingsService, timeService, uiService);
        _subscription = Storm.Observe(combatService).Select(static storm => storm is { IsOver: false }).DistinctUntilChanged().Subscribe(rages =>
        {
            End();
            if (rages) Hold(ThreadingUtils.Restart(ref _hold)).Detach();
        });
    }

    /// <summary>Whose storm breaks just now.</summary>
    public Observable<BaseStats?> ObserveMaker => _maker;

    public void Dispose()
    {
        _subscription.Dispose();
        End();
    }

    private async Task Hold(CancellationToken token)
    {
        _combatService.ClearShowTime();
        _uiService.SetHudVisibility(HudElement.None);
        _uiService.BlockInput(this, block: true); // a card pressed now would be lost
        _timeService.TimeScaleFactor.AddFactor(this, new MultipleSourceFactor.FactorData(this, Pace));
        _maker.Value = _combatService.ActiveEnemies.First(static foe => Storm.Of(foe) != null);
        double end = _timeService.PlayedSeconds + (_settingsService.IsHurried ? Hurried : Usual);
        await Wait.Until(() => _timeService.PlayedSeconds >= end, token);
        End();
    }

    private void End()
    {
        if (_hold == null) return;
        ThreadingUtils.Stop(ref _hold);
        _timeService.TimeScaleFactor.RemoveFactor(this, this);
        _maker.Value = null;
        _uiService.SetHudVisibility(HudElement.All);
        _uiService.BlockInput(this, block: false);
    }
}
