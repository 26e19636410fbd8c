using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine.Sound.Recipes;

/// <summary>One filter of a layer. Exactly one of low, high, band and bell is set: its frequency over time.</summary>
public sealed record Filter : IJsonOnDeserialized
{
    public Contour? Low { get; init; }
    public Contour? High { get; init; }
    public Contour? Band { get; init; }
    public Contour? Bell { get; init; }

    /// <summary>Resonance; 0.7 is plain.</summary>
    public float Q { get; init; } = 0.7f;
    /// <summary>Decibels of a bell.</summary>
    public float Gain { get; init; }
    /// <summary>How far the frequency follows the note: 0 not at all, 1 fully (measured from C4).</summary>
    public float Follow { get; init; }
    /// <summary>Octaves that the filter closes for a note played at half strength.</summary>
    public float Touch { get; init; }
    /// <summary>Comes after the drive instead of before it, as a guitar's loudspeaker does.</summary>
    public bool After { get; init; }
    public Drift? Drift { get; init; }

    [JsonIgnore] public Contour Frequency => Low ?? High ?? Band ?? Bell!;

    void IJsonOnDeserialized.OnDeserialized()
    {
        Contour?[] kinds = [Low, High, Band, Bell];
        if (kinds.Count(kind => kind != null) != 1) throw new JsonException("A filter needs exactly one of low, high, band and bell.");
    }
}
