using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>A fighter, and the trackers that aim at them.</summary>
public readonly record struct TargetedBaseStats(BaseStats Targeted, TargetTracker[] Trackers);

/// <summary>A component of a fighter, and the trackers that aim at that fighter.</summary>
public readonly record struct TargetedEntity<T>(T Targeted, TargetTracker[] Trackers);
