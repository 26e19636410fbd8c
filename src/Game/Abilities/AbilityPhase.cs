namespace Talvik.Abilities;

/// <summary>How far an ability has come.</summary>
public enum AbilityPhase
{
    /// <summary>Waits to be cast.</summary>
    Idle = 0,
    Casting = 1,

    /// <summary>Has fired, and its modules are still busy.</summary>
    InProgress = 2,
    Cooldown = 3,

    /// <summary>No ability gets here: one that its owner may not use keeps its phase.</summary>
    Disabled = 4,
}
