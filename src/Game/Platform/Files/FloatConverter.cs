/*
 * Keeps floats readable and exact in JSON: numbers go out as numbers, and NaN or the infinities,
 * which JSON cannot express, as strings that Read accepts again.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Talvik.Files;

/// <summary>Writes 1 as 1.0, and does not let a number that went wrong in play make a save impossible.</summary>
internal sealed class FloatConverter : JsonConverter<float>
{
    public override float Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.Number) return reader.GetSingle();
        if (reader.TokenType == JsonTokenType.String
            && float.TryParse(reader.GetString(), NumberStyles.Float, CultureInfo.InvariantCulture, out float named))
            return named;
        throw new JsonException("A number was expected.");
    }

    public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options)
    {
        // "R" gives the shortest text that reads back as the same float: 0.1 stays 0.1, and 1E+20
        // needs no ".0".
        string text = value.ToString("R", CultureInfo.InvariantCulture);
        if (!float.IsFinite(value)) writer.WriteStringValue(text);
        else writer.WriteRawValue(text.AsSpan().ContainsAny('.', 'E') ? text : text + ".0");
    }
}
