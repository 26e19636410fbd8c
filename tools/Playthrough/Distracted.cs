namespace Playthrough;

/// <summary>
/// A lesson or a visitor has come between the player and what they were about to do. They begin again from the courtyard.
/// </summary>
internal sealed class Distracted(string message) : Exception(message);
