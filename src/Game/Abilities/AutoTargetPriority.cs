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

    /// <summary>Where those stand who have most health left, all together whom it reaches there. It counts for more than their number.</summary>
    MostToTake = 13,
}
