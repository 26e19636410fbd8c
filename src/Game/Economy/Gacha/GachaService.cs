using R3;

namespace Talvik.Gacha;

// STAND-IN: the lockers, of which the courtyard needs the way in, the badge and the countdown
public sealed class GachaService
{
    public void ShowGachaScreen()
    {
    }

    public Observable<CtaModel> ObserveCtaModel() => Observable.Return(new CtaModel());

    public Observable<DateTime> ObserveFreeGachaRechargeTime() => Observable.Return(DateTime.MinValue);

    public Observable<bool> ObserveFreeCrateClaimable() => Observable.Return(false);

    public Observable<bool> ObserveRewardSequenceInProgress() => Observable.Return(false);

    public Observable<object?> ObserveGachaScreenModel() => Observable.Return<object?>(null);
}
