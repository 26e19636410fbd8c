namespace Talvik.Abilities;

/// <summary>Why an ability does not stop a great blow.</summary>
public enum Shortcoming
{
    None,
    OutOfReach,

    /// <summary>It would strike another foe.</summary>
    AimsElsewhere,
    TooLate,

    /// <summary>The hero's usual ability does, but the supercharge has taken its place.</summary>
    OnlyWhileNotCharged,
}
