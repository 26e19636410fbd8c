namespace Talvik.Hub;

public enum HubInteractionState
{
    /// <summary>The player's level is too low.</summary>
    Locked = 0,

    /// <summary>The level is reached; a click unlocks the building for good.</summary>
    ReadyToUnlock = 1,
    Unlocked = 2,
}
