using Talvik.Entities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// What blows have taken from whoever leads a fight, as players see it on the bar: nothing is shouted that can hardly be seen there. All numbers
/// are health points.
/// </summary>
internal static class ShareOfBar
{
    /// <summary>The share from which on a blow is written large and praised.</summary>
    public const float Much = 1 / 16f;

    /// <summary>None if the blow has struck somebody else.</summary>
    public static float LostBy(HealthChangedEvent blow) => IsLeader(blow) ? blow.Lost / blow.Target.GetMaxHealth() : 0;

    public static bool IsLeader(HealthChangedEvent blow) => EnemyConfig.Of(blow.Target) is { LeadsFight: true };

    /// <summary>The last blow of such a fight. It is told with the boss's last words, and nowhere else.</summary>
    public static bool FellsLeader(HealthChangedEvent blow) => blow.IsFelled && IsLeader(blow);
}
