namespace Talvik.Navigation;

/// <summary>What a party does at a node.</summary>
public enum PartyNodeType
{
    /// <summary>It appears here.</summary>
    Spawn = 0,

    /// <summary>It fights here.</summary>
    Event = 1,

    /// <summary>It leaves here.</summary>
    End = 2,
    Navigation = 3,

    /// <summary>Nobody goes there: the room casts its effect as soon as it is there.</summary>
    Effect = 4,

    /// <summary>It waits until everything is picked up.</summary>
    WaitForItemsNode = 5,
}
