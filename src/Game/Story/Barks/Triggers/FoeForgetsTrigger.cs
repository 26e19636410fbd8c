using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Barks;

/// <summary>A wary foe lets a trick that it knows work again, at a price, because nobody else is left who could stop it. Told once.</summary>
public sealed class FoeForgetsTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() => Resolve<CombatService>().ObserveAddedEnemy
        .SelectMany(static foe => foe.ComponentCache.GetCachedComponent<Wariness>()?.ObserveForgets.Take(1) ?? Observable.Empty<Unit>());
}
