namespace Talvik.Tutorials;

/// <summary>Something that waits for the player's click in the courtyard.</summary>
public sealed record Invitation(string Text, Action Accept);
