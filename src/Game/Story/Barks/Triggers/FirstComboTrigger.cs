using Engine.Content;
using R3;
using Talvik.Fight;
using Talvik.StatusEffects;

namespace Talvik.Barks;

/// <summary>What stuck to a foe has burst, for the first time in a run.</summary>
public sealed class FirstComboTrigger : BaseTrigger
{
    /// <summary>Left out, any.</summary>
    [Authored] private StatusEffectCombo? _combo;

    protected override Observable<Unit> InternalObserveTrigger() =>
        Resolve<CombatService>().OnCombo.Where(news => _combo == null || news.Combo == _combo).Take(1).AsUnitObservable();
}
