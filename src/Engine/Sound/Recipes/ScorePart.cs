using Engine.Sound.Synthesis.Effects;

namespace Engine.Sound.Recipes;

/// <summary>A player in a piece: an instrument and its place in the mix.</summary>
public sealed record ScorePart
{
    public string Play { get; init; } = "";
    public float Level { get; init; }
    public float Pan { get; init; }
    /// <summary>Decibels sent into the room.</summary>
    public float Room { get; init; } = -14;
    public Chorus? Chorus { get; init; }
    /// <summary>Counts in sixteenths instead of seconds.</summary>
    public Echo? Echo { get; init; }
    /// <summary>The note around which chords are laid out.</summary>
    public string Around { get; init; } = "A4";
    public Looseness Loose { get; init; } = new(0.006f, 0.08f);
    /// <summary>Seconds between the notes of a chord: upwards on the beat, downwards between beats.</summary>
    public float Strum { get; init; }
}
