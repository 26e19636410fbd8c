namespace Talvik.Abilities;

/// <summary>What makes a target better than others when nobody chose one.</summary>
public enum AutoTargetPriority
{
    MostObvious = 0,
    MostWounded = 1,
    LowestHealth = 2,
    HighestHealth = 3,
    MostTargets = 4,
    EntityTags = 5,
    Closest = 6,
    Furthest = 7,
    Combo = 8,
    Random = 9,
    ElementalType = 10,

    /// <summary>Whoever stands open goes before all others.</summary>
    Open = 11,

    /// <summary>Whoever has played a card last.</summary>
    LastCard = 12,

    /// <summary>Where a boss stands, or else those whom it reaches there have most health left. It outweighs their number.</summary>
    MostToTake = 13,
}
