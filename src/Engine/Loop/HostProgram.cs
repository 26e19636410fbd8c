using Engine.Diagnostics;
using Engine.Streams;

namespace Engine.Loop;

/// <summary>What the game asks of the program that runs it, and hears from there. Without a window nothing follows from it.</summary>
public sealed class HostProgram
{
    /// <summary>Pictures a second, at most.</summary>
    public int FrameRate { get; set; } = 60;

    /// <summary>The player looks at the game and not at another window.</summary>
    public CurrentValue<bool> HasFocus { get; } = new(true);

    /// <summary>The player has asked the game itself to end.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>Puts a text on the system's clipboard.</summary>
    public Action<string> CopyText { get; set; } = static _ => { };

    public void Quit() => IsQuitting = true;

    /// <summary>
    /// Shows a page outside the game: one from the web, or one that came with the game, by its place in the content folder.
    /// </summary>
    public Action<string> OpenPage { get; set; } = page => Log.Info($"Nobody here can show {page}.");
}
