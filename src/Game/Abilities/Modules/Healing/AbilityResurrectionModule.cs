using Engine.Content;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Brings the fallen back.</summary>
public sealed class AbilityResurrectionModule : AbilityModule
{
    /// <summary>Health that the revived get, in percent of their max health.</summary>
    [Authored(Min = 0, Max = 100)] private float _healPercentace = 30;

    /// <summary>Seconds before the revival.</summary>
    [Authored] private float _healDelay;

    public override void Activate(BaseStats[] targets) =>
        ServeAfter(_healDelay, Array.FindAll(targets, static target => target.IsDead), Revive);

    private void Revive(BaseStats target)
    {
        float health = target.GetStatValue(Stat.MaxHealth) * _healPercentace / 100;
        target.ModifyHealth(new HealthChangedSource(AbilitySource.Stats, health) { ThreatValue = 0, Resurrect = true });
    }
}
