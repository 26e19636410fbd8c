namespace Engine.Sound.Synthesis;

/// <summary>One clip to be rendered: a take of an effect, or a piece of music.</summary>
/// <param name="Name">Unique: "click", or "block/2" for the second take of several.</param>
/// <param name="Sound">The name of its recipe.</param>
public sealed record Take(string Name, string Sound, int Number)
{
    /// <summary>The file that holds the recipe.</summary>
    public required string File { get; init; }
    /// <summary>LUFS.</summary>
    public required float Loudness { get; init; }
    public required bool Loops { get; init; }
    /// <summary>One for sounds that the game places in the room, else two.</summary>
    public required int Channels { get; init; }
    /// <summary>Seconds that it lasts at most.</summary>
    public required float Longest { get; init; }
    /// <summary>Decibels by which the music steps back meanwhile.</summary>
    public float Ducks { get; init; }
    /// <summary>Place in the order in which a new player hears the sounds.</summary>
    public int? Early { get; init; }
}
