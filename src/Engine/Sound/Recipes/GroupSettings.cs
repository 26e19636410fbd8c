namespace Engine.Sound.Recipes;

/// <summary>Sounds of one kind, and how the mixer treats them.</summary>
public sealed record GroupSettings
{
    /// <summary>The player's volume that it obeys.</summary>
    public string Volume { get; init; } = "";
    /// <summary>0 is kept longest when too many sounds play.</summary>
    public int Priority { get; init; } = 128;
    /// <summary>How many are heard at once.</summary>
    public int AtOnce { get; init; } = int.MaxValue;
    /// <summary>Decibels.</summary>
    public float Level { get; init; }
    /// <summary>Waits for a clip that is still being made. Other sounds go unheard then: they would come too late.</summary>
    public bool Patient { get; init; }
}
