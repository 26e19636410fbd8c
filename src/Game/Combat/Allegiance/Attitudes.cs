/*
 * Moves an attitude one step along Aggressive, Neutral and Friendly; at either end it stays, so
 * Improved on Friendly gives Friendly again.
 */
namespace Talvik.Allegiance;

/// <summary>How one fighter or group regards another.</summary>
public enum Attitudes
{
    Neutral = 0,
    Friendly = 1,
    Aggressive = 2,
}

public static class AttitudesUtils
{
    public static Attitudes Improved(this Attitudes attitude) => attitude == Attitudes.Aggressive ? Attitudes.Neutral : Attitudes.Friendly;

    public static Attitudes Damaged(this Attitudes attitude) => attitude == Attitudes.Friendly ? Attitudes.Neutral : Attitudes.Aggressive;
}
