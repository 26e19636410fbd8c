using Engine.Content;
using R3;
using Talvik.Roster;

namespace Talvik.Barks;

/// <summary>A hero's health changes, and is low both before and after. The blow that makes it low does not count.</summary>
public sealed class HealthBelowPercentageTrigger : BaseTrigger
{
    [Authored(Required = true)] private CharacterConfig _character = null!;

    /// <summary>The share of full health up to which it is low.</summary>
    [Authored(Min = 0, Max = 1)] private float _healthBelowPercentage;

    protected override Observable<Unit> InternalObserveTrigger() => Follow(_character, stats => stats.OnHealthChanged
        .Where(change => MathF.Max(stats.Health, stats.Health - change.Delta) / stats.GetMaxHealth() <= _healthBelowPercentage));
}
