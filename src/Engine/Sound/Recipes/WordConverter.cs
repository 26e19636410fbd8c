/*
 * Lets JSON content give a T as a string, or as a number if a function for numbers was passed in,
 * by handing the token's value to that function; writing is not supported.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine.Sound.Recipes;

/// <summary>Reads things that are written as one word or, some of them, as a number.</summary>
internal sealed class WordConverter<T>(Func<string, T> fromWord, Func<double, T>? fromNumber = null) : JsonConverter<T>
{
    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        try
        {
            if (reader.TokenType == JsonTokenType.String) return fromWord(reader.GetString()!);
            if (reader.TokenType == JsonTokenType.Number && fromNumber != null) return fromNumber(reader.GetDouble());
        }
        catch (FormatException error)
        {
            // Bad words surface as the serializer's own kind of error, with the parser's message
            // kept.
            throw new JsonException(error.Message, error);
        }
        throw new JsonException($"A {reader.TokenType} can't stand here.");
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
}
