using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>A wary foe was fooled, and will not be fooled in that way again. It says so once, and tries anew if there was no moment for it.</summary>
public sealed class FoeLearnsTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() => Resolve<CombatService>().ObserveAddedEnemy
        .SelectMany(static foe => foe.ComponentCache.GetCachedComponent<Wariness>()?.ObserveFooled
            .TakeUntil(Resolve<BarkService>().ObserveBarkedBark().Where(static bark => bark.TellsRule)) ?? Observable.Empty<Unit>());
}
