using Engine.Content;
using R3;
using Talvik.Fight;
using Talvik.StatusEffects;

namespace Talvik.Conditions;

/// <summary>Holds from the first time that the player has made this combo: whatever is said about it then is praise.</summary>
public sealed class ComboMadeCondition : GameCondition
{
    /// <summary>The one that its lesson shows.</summary>
    [Authored(Required = true)] private StatusEffectCombo _combo = null!;

    public override Observable<bool> ObserveConditionsMet() => Service<CombatService>().OnCombo
        .Where(news => news.Combo == _combo && news.By.IsPlayer()).Take(1).Select(static _ => true).Prepend(false);
}
