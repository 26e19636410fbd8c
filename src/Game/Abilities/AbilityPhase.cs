namespace Talvik.Abilities;

/// <summary>The phase of an ability's cast.</summary>
public enum AbilityPhase
{
    /// <summary>Waits to be cast.</summary>
    Idle = 0,
    Casting = 1,

    /// <summary>Has fired, and its modules are still busy.</summary>
    InProgress = 2,
    Cooldown = 3,

    /// <summary>Never entered: a disabled ability keeps its phase.</summary>
    Disabled = 4,
}
