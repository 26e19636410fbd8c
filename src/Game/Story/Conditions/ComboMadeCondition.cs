using R3;
using Talvik.Fight;

namespace Talvik.Conditions;

/// <summary>Holds from the first time that the player has had a hero burst what stuck to a foe: whatever is said about it then is praise.</summary>
public sealed class ComboMadeCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet() => Service<CombatService>().OnCombo
        .Where(static news => news.Combo.RequiredElementalType == null && news.By.IsPlayer()).Take(1).Select(static _ => true).Prepend(false);
}
