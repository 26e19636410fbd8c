using R3;
using Talvik.Config;
using Talvik.Fight;

namespace Talvik.Stats;

/// <summary>Calls an action at the global health tick rate while one stat of a fighter is not 0.</summary>
internal sealed class StatPulse : IDisposable
{
    private readonly IDisposable _ticks;

    public StatPulse(BaseStats stats, Stat stat, IConfigService configService, Action tick)
    {
        var isOn = stats.ObservableStatValue(stat).Select(static value => value != 0).DistinctUntilChanged();
        var rate = configService.ObserveConfig<CombatConfig>().Select(static config => config.GlobalHealthTickRate);
        _ticks = isOn.CombineLatest(rate,
            static (on, seconds) => on && seconds > 0 ? Observable.Interval(TimeSpan.FromSeconds(seconds)) : Observable.Never<Unit>())
            .Switch().Subscribe(_ => tick());
    }

    public void Dispose() => _ticks.Dispose();
}
