using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine.Sound.Recipes;

/// <summary>Some bars of a piece: their chords, and a text of notes for each part that plays.</summary>
public sealed record Section : IJsonOnDeserialized
{
    /// <summary>Another section, whose chords, levels and texts hold where this one has none of its own.</summary>
    public string? Like { get; init; }
    /// <summary>Bars between |; the chords of a bar share it evenly.</summary>
    public string? Chords { get; init; }
    /// <summary>Decibels from start to end of the section, by part; "all" is added to every part.</summary>
    public Dictionary<string, FromTo>? Level { get; init; }
    /// <summary>What each part plays.</summary>
    [JsonIgnore] public Dictionary<string, string> Texts { get; init; } = [];

    [JsonExtensionData, JsonInclude] internal Dictionary<string, JsonElement> Others { get; init; } = [];

    /// <param name="sections">Those of its piece, of which it may be like another.</param>
    public int CountBars(IReadOnlyDictionary<string, Section> sections) =>
        Chords == null && Like != null ? sections[Like].CountBars(sections) : Chords!.Count('|') + 1;

    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var (part, text) in Others)
            Texts[part] = text.ValueKind == JsonValueKind.String
                ? text.GetString()!
                : throw new JsonException($"What '{part}' plays must be a text.");
    }
}
