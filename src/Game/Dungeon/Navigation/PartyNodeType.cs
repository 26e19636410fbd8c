namespace Talvik.Navigation;

/// <summary>What a party does at a node.</summary>
public enum PartyNodeType
{
    /// <summary>The party enters the room here.</summary>
    Spawn = 0,

    /// <summary>The party fights here.</summary>
    Event = 1,

    /// <summary>The party leaves the room here.</summary>
    End = 2,
    Navigation = 3,

    /// <summary>Never walked to: it casts the room's effect as soon as the room starts.</summary>
    Effect = 4,

    /// <summary>The party waits here until all loot is gathered.</summary>
    WaitForItemsNode = 5,
}
