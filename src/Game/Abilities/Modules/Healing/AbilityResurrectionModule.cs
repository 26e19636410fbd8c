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

    public override void Activate(BaseStats[] targets) => ServeAfter(_healDelay, Array.FindAll(targets, static target => target.IsDead), target =>
        target.ModifyHealth(new HealthChangedSource(AbilitySource.Stats, target.GetStatValue(Stat.MaxHealth) * _healPercentace / 100)
        {
            ThreatValue = 0,
            Resurrect = true,
        }));
}
