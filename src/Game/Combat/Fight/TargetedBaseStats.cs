using Talvik.Stats;

namespace Talvik.Fight;

/// <summary>Somebody, and all who aim at them.</summary>
public readonly record struct TargetedBaseStats(BaseStats Targeted, TargetTracker[] Trackers);

/// <summary>A part of somebody, and all who aim at them.</summary>
public readonly record struct TargetedEntity<T>(T Targeted, TargetTracker[] Trackers);
