using R3;
using Talvik.UI;

namespace Talvik.Challenges;

// STAND-IN: the challenges, of which the courtyard needs the way in and the badge
public sealed class DailyChallengeService
{
    public void ShowDailyChallengeScreen()
    {
    }

    public Observable<CtaModel> ObserveChallengeCta() => Observable.Return(new CtaModel());
}
