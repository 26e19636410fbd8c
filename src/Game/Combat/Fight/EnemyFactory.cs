/*
 * Builds a foe by copying the template fighter and shaping the copy from its config, then hands
 * the copy back. Stats, attacks and behaviour go in first, then looks and tags, then components
 * chosen by the config's flags, and last the id, power level and speaker.
 */
using Engine.Navigation;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Barks;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>Creates foes from their definitions.</summary>
internal sealed class EnemyFactory(BaseStats template, EntityTag bossTag)
{
    public BaseStats Create(EnemyConfig enemyConfig, int powerLevel, Vector3 position, Quaternion rotation, SceneObject? parent)
    {
        var stats = template.Copy(position, rotation, parent);
        if (enemyConfig.StatsConfig != null) stats.SetStatsConfig(enemyConfig.StatsConfig, enemyConfig.Name);
        // A copy without this component is passed over silently, as with the controller, walker
        // and speaker below.
        stats.ComponentCache.GetCachedComponent<AbilitySet>()?.SetActionList(enemyConfig.Attacks);
        stats.ComponentCache.GetCachedComponent<EnemyControllerState>()?.SetCombatType(enemyConfig.BehaviourType);
        if (enemyConfig.WalkerRadius is { } radius) stats.Object.Get<Walker>()?.Radius = radius;
        EntityVisuals.Create(enemyConfig, stats, stats.Object);
        foreach (var tag in enemyConfig.EntityTags) stats.AddEntityTag(tag);
        if (enemyConfig.LeadsFight) stats.AddEntityTag(bossTag);
        if (enemyConfig.IsBoss) stats.Object.Add<LastStand>();
        if (enemyConfig.IsWary) stats.Object.Add<Wariness>();
        // One condition for both reasons, so a wary foe that also has a shield attack gets a
        // single Barricade.
        if (enemyConfig.IsWary || enemyConfig.Attacks.Any(GreatBlows.PutsUpShield)) stats.Object.Add<Barricade>();
        if (enemyConfig.IsMiniBoss) stats.Object.Add<Tiredness>();
        if (!enemyConfig.IsBoss) stats.Object.Add<Fading>();
        // Leading is apart from being a boss: a leader with IsBoss false gets bossTag and Fading,
        // but neither LastStand nor LastFoe.
        if (!enemyConfig.LeadsFight) stats.Object.Add<LastFoe>();
        stats.SetId(enemyConfig.Id);
        stats.SetPowerLevel(powerLevel);
        stats.Object.Get<SpeakerTracker>()?.SetEntity(enemyConfig);
        return stats;
    }
}
