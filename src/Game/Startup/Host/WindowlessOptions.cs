using Engine.Figures;
using Engine.Injection;

namespace Talvik.Host;

/// <summary>How a game without a window is set up.</summary>
/// <param name="Content">The folder of all that is authored.</param>
public sealed record WindowlessOptions(string Content)
{
    /// <summary>All chance in the game follows from it. Without one, every game goes differently.</summary>
    public int? Seed { get; init; }

    /// <summary>The text of the save file that the game finds. Without one it is a new game.</summary>
    public string? Save { get; init; }

    /// <summary>Whether the tutorials run, as they do for a player.</summary>
    public bool Lessons { get; init; }

    /// <summary>The date on which the game believes to start.</summary>
    public DateTime Start { get; init; } = new(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>How finely figures are built. Without it none are, which is much faster.</summary>
    public FigureProfile? Figures { get; init; }

    /// <summary>Bindings that replace those of the game.</summary>
    public Action<Bindings>? Rebind { get; init; }
}
