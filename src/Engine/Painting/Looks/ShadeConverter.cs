/*
 * Turns the text of a colour into a shade, for the serializer through Read and for other callers
 * through Parse. Both look names up in a dictionary, and Parse gives null for what it cannot read,
 * which Read makes a mistake.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine.Painting.Looks;

/// <summary>
/// Reads a colour: by its name (<c>ink</c>), as #RRGGBB[AA], as two of them from top to bottom, or weaker (<c>ink 72%</c>).
/// </summary>
internal sealed class ShadeConverter(Dictionary<string, Shade> named) : JsonConverter<Shade>
{
    public override Shade Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        string text = reader.GetString() ?? "";
        return Parse(text, named) ?? throw new JsonException($"'{text}' is no colour.");
    }

    public override void Write(Utf8JsonWriter writer, Shade value, JsonSerializerOptions options) => throw new NotSupportedException();

    public static Shade? Parse(string text, IReadOnlyDictionary<string, Shade> named)
    {
        string[] words = text.Split(' ');
        if (words.Length > 2 || Word(words[0], named) is not { } first) return null;
        if (words.Length == 1) return first;
        // "ink 40%" fades by 0.4; only whole numbers count, so "ink 2.5%" goes on to be looked up
        // as a colour.
        if (words[1].EndsWith('%') && int.TryParse(words[1][..^1], out int percent)) return first.Faded(percent / 100f);
        return Word(words[1], named) is { } second ? new Shade(first.Top, second.Bottom) : null;
    }

    /// <summary>
    /// A name wins over the same text read as a colour value.
    /// </summary>
    private static Shade? Word(string word, IReadOnlyDictionary<string, Shade> named) =>
        named.TryGetValue(word, out var shade) ? shade : Rgba.TryParse(word, out var colour) ? colour : null;
}
