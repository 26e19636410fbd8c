using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>A wary foe is fooled for the first time, and will not be fooled in that way again.</summary>
public sealed class FoeLearnsTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() => Resolve<CombatService>().ObserveAddedEnemy
        .SelectMany(static foe => foe.ComponentCache.GetCachedComponent<Wariness>()?.ObserveFooled.Take(1) ?? Observable.Empty<Unit>());
}
