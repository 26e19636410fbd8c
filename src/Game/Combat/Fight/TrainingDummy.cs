/*
 * Once started, a repeating timer restores health to the BaseStats on the same object, without
 * text or hit effects.
 */
using Engine.Objects;
using R3;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>A target for practice that heals itself fully every few seconds.</summary>
public sealed class TrainingDummy : Behaviour
{
    /// <summary>
    /// The delays are in seconds, so checks come 1, 6, 11 and so on after the start.
    /// </summary>
    private const float FirstHealDelay = 1, HealInterval = 5, HealAmount = 9999;

    protected override void OnStarted()
    {
        var stats = Object.Get<BaseStats>()!;
        Keep(Observable.Timer(TimeSpan.FromSeconds(FirstHealDelay), TimeSpan.FromSeconds(HealInterval)).Subscribe(_ =>
        {
            // At full health a tick passes without any health change.
            if (stats.Health < stats.GetStatValue(Stat.MaxHealth))
                stats.ModifyHealth(new HealthChangedSource(stats, HealAmount) { DrawText = false, PlayHitVFX = false });
        }));
    }
}
