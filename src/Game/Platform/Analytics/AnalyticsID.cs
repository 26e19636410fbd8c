namespace Talvik.Analytics;

/// <summary>The player's id for analytics, and whether they are new.</summary>
public readonly record struct AnalyticsID(string ID, UserReturningState UserState)
{
    /// <summary>Before anything is known.</summary>
    public static readonly AnalyticsID Default = new("00000000000000000000000000", UserReturningState.Unknown);
}

/// <summary>Whether the game has been started here before.</summary>
public enum UserReturningState
{
    Unknown = 0,
    New = 1,
    Returning = 2,
}
