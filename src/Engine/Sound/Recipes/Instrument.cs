namespace Engine.Sound.Recipes;

/// <summary>Layers that sound together for every note. A drum's layers have a pitch of their own.</summary>
public sealed record Instrument
{
    public SoundLayer[] Layers { get; init; } = [];
    public bool Drum { get; init; }
    /// <summary>Decibels that bring a note of every instrument to the same loudness.</summary>
    public float Level { get; init; }
}
