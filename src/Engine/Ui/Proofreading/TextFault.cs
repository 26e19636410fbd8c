namespace Engine.Ui;

/// <summary>Something that is wrong with a text on the screen.</summary>
/// <param name="Path">The label's object.</param>
/// <param name="Detail">How much, or with whom.</param>
public sealed record TextFault(TextFaultKind Kind, string Path, string Text, string Detail)
{
    public override string ToString() => $"{Kind}: \"{(Text.Length > 40 ? Text[..40] + "..." : Text)}\" at {Path} {Detail}".TrimEnd();
}

public enum TextFaultKind
{
    /// <summary>Reaches out of its own rectangle, or out of the surface on which it is written.</summary>
    Overflows,

    /// <summary>The screen's edge or a mask hides a part of it, and no scrolling would bring that into view.</summary>
    Cut,

    /// <summary>Runs into another text.</summary>
    Overlaps,

    /// <summary>A surface of the same screen hides a part of it.</summary>
    Covered,

    /// <summary>A word is too long for a line and is broken in its middle.</summary>
    BrokenWord,

    /// <summary>Is set, or has shrunk, below the least size of the look.</summary>
    TooSmall,

    /// <summary>Reads like a name from code or content, an unfilled pattern or a raw number.</summary>
    ShowsId,
}
