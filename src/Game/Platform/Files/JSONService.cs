using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Talvik.Files;

/// <summary>
/// Turns records into JSON and back. It takes their fields, in their order and all of them; a key is the field's name with a small
/// first letter unless the field says otherwise.
/// </summary>
public sealed class JSONService
{
    private static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, // these files are never part of a web page
        Converters = { new FloatConverter() },
    };

    private static readonly JsonSerializerOptions KnownKeysOnly = new(Options)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    /// <summary>Damaged text is reported instead of read as something else.</summary>
    private static readonly UTF8Encoding StrictText = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    /// <summary>The object as UTF-8 JSON without a byte order mark.</summary>
    public byte[] Serialise(object source) => JsonSerializer.SerializeToUtf8Bytes(source, source.GetType(), Options);

    public string SerialiseString(object source) => StrictText.GetString(Serialise(source));

    /// <summary>Null for an empty text.</summary>
    public object? Deserialise(Type objectType, byte[] json) => Deserialise(objectType, StrictText.GetString(json));

    /// <summary>Whether a readable text has keys that the record lacks, and which would be lost when it is written again.</summary>
    public bool HasUnknownKeys<T>(byte[] json)
    {
        try
        {
            JsonSerializer.Deserialize<T>(StrictText.GetString(json).TrimStart('\uFEFF'), KnownKeysOnly);
            return false;
        }
        catch (JsonException)
        {
            return true;
        }
    }

    public T? Deserialise<T>(byte[] json) => (T?)Deserialise(typeof(T), json);

    public T? Deserialise<T>(string json) => (T?)Deserialise(typeof(T), json);

    public object? Deserialise(Type objectType, string json)
    {
        json = json.TrimStart('\uFEFF');
        return string.IsNullOrWhiteSpace(json) ? null : JsonSerializer.Deserialize(json, objectType, Options);
    }
}
