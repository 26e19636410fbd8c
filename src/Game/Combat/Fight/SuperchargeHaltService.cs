using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Common.Streams;
using Talvik.Settings;
using Talvik.Time;

namespace Talvik.Fight;

/// <summary>A supercharge was saved up for several rooms. The fight holds still until everybody has seen whose it is, and then it strikes.</summary>
public sealed class SuperchargeHaltService : IDisposable
{
    /// <summary>Real seconds, and those for players who are in a hurry.</summary>
    private const float Usual = 0.6f, Hurried = 0.35f;

    /// <summary>Factor on the game's speed meanwhile. Whoever casts already begins to, while a showtime all but stops everybody else.</summary>
    private const float Pace = 0.45f;

    private readonly SettingsService _settingsService;
    private readonly TimeService _timeService;
    private readonly IDisposable _subscription;
    private CancellationTokenSource? _halt;

    public SuperchargeHaltService(CombatService combatService, SettingsService settingsService, TimeService timeService)
    {
        (_settingsService, _timeService) = (settingsService, timeService);
        _subscription = combatService.ObserveShowTimeInstance.DistinctUntilChanged().Subscribe(now =>
        {
            End();
            if (now is { Ability.Type: AbilityType.SuperchargeAbility, Stats: not null }) Halt(ThreadingUtils.Restart(ref _halt)).Detach();
        });
    }

    public void Dispose()
    {
        _subscription.Dispose();
        End();
    }

    private async Task Halt(CancellationToken token)
    {
        _timeService.TimeScaleFactor.AddFactor(this, new MultipleSourceFactor.FactorData(this, Pace));
        double end = _timeService.PlayedSeconds + (_settingsService.IsHurried ? Hurried : Usual);
        await Wait.Until(() => _timeService.PlayedSeconds >= end, token);
        End();
    }

    private void End()
    {
        if (_halt == null) return;
        ThreadingUtils.Stop(ref _halt);
        _timeService.TimeScaleFactor.RemoveFactor(this, this);
    }
}
