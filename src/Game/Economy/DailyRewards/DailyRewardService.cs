using R3;

namespace Talvik.DailyRewards;

// STAND-IN: the daily gift, of which the courtyard needs the way in and when it is due
public sealed class DailyRewardService
{
    public bool DailyRewardScreenVisible => false;

    public void ShowDailyRewardScreen()
    {
    }

    public Observable<bool> ObserveEnabled() => Observable.Return(false);

    public Observable<DateTime> ObserveNextRewardAvailable() => Observable.Return(DateTime.MinValue);
}
