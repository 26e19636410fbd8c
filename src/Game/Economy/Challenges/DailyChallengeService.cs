using R3;

namespace Talvik.Challenges;

// STAND-IN: the challenges, of which the courtyard needs the way in and the badge
public sealed class DailyChallengeService
{
    public void ShowDailyChallengeScreen()
    {
    }

    public Observable<CtaModel> ObserveChallengeCta() => Observable.Return(new CtaModel());
}
