namespace Lessons;

/// <summary>What a player may do instead of what a lesson asks for.</summary>
public enum Mischief
{
    /// <summary>Closes the game and starts it again.</summary>
    Restart,

    /// <summary>Clicks everywhere else, presses every key, pauses, tries to quit the run, and resizes the window.</summary>
    Fidget,

    /// <summary>Closes every screen by clicks that come just before the finger.</summary>
    Leave,

    /// <summary>Opens another part of the college by such a click.</summary>
    Stray,

    /// <summary>Opens the run's map, or the bag, just when the step begins.</summary>
    LookUp,

    /// <summary>Lets the whole party fall.</summary>
    Fall,

    /// <summary>Closes the game there again and again, for the gifts of the lesson.</summary>
    Farm,
}
