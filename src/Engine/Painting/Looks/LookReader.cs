/*
 * Fills dictionaries of colours, texts, surfaces and pictures, and one state style, from a list of
 * style files. Read takes a single reader through the files in order, so a style can use names
 * from further up or from an earlier file. ReadFile walks the sections, and ReadStyles hands each
 * value to the serializer. Inheritance goes through _base: ReadStyles puts a copy of the named
 * style there, and the hook set by StartFromBase gives it to the serializer to fill.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Engine.Content;
using Engine.Painting.Pictures;
using Engine.Painting.Surfaces;
using Engine.Painting.Text;

namespace Engine.Painting.Looks;

/// <summary>
/// Reads the style files: colours, then styles by name. A style may begin with <c>"from"</c> and the name of an
/// earlier one, and then says only what differs.
/// </summary>
internal sealed class LookReader
{
    private readonly JsonSerializerOptions _options;
    private object? _base;

    private LookReader()
    {
        // The converter holds this same dictionary, so it finds colours as soon as they are read,
        // and a style can use only those above it.
        var shades = new ShadeConverter(Colours);
        _options = new JsonSerializerOptions
        {
            PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
            ReadCommentHandling = JsonCommentHandling.Skip,
            AllowTrailingCommas = true,
            UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
            Converters = { shades, new RgbaConverter(shades), new JsonStringEnumConverter(JsonNamingPolicy.CamelCase) },
            TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { StartFromBase } },
        };
    }

    public Dictionary<string, Shade> Colours { get; } = [];

    public Dictionary<string, TextStyle> Texts { get; } = [];

    public Dictionary<string, SurfaceStyle> Surfaces { get; } = [];

    public Dictionary<string, PictureStyle> Pictures { get; } = [];

    public StateStyle States { get; private set; } = new();

    public static LookReader Read(IEnumerable<string> files)
    {
        var look = new LookReader();
        foreach (string file in files) look.ReadFile(file);
        return look;
    }

    private void ReadFile(string file)
    {
        byte[] json = File.ReadAllBytes(file);
        var reader = new Utf8JsonReader(json,
            new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        // Handed on by reference, so the catch knows the place even when a call throws halfway.
        long start = 0L;
        try
        {
            reader.Read();
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName) ReadSection(ref reader, out start);
        }
        catch (JsonException mistake)
        {
            // The serializer counts lines from where the style began.
            long line = json.AsSpan(0, (int)start).Count((byte)'\n') + (mistake.LineNumber ?? 0) + 1;
            throw new ContentException(file, line, mistake.Message);
        }
    }

    private void ReadSection(ref Utf8JsonReader reader, out long start)
    {
        string? section = reader.GetString();
        reader.Read();
        start = reader.TokenStartIndex;
        switch (section)
        {
            case "colours": ReadStyles(ref reader, Colours, colour => colour, ref start); break;
            // The serializer writes into the base it is given, so that must be a copy, or the
            // earlier style would change too.
            case "texts": ReadStyles(ref reader, Texts, text => text with { }, ref start); break;
            case "surfaces": ReadStyles(ref reader, Surfaces, surface => surface.Copy(), ref start); break;
            case "pictures": ReadStyles(ref reader, Pictures, picture => picture with { }, ref start); break;
            case "states": States = JsonSerializer.Deserialize<StateStyle>(ref reader, _options)!; break;
            default: throw new JsonException($"'{section}' is no part of a look.");
        }
    }

    private void ReadStyles<T>(ref Utf8JsonReader reader, Dictionary<string, T> into, Func<T, T> copy, ref long start) where T : notnull
    {
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string name = reader.GetString()!;
            reader.Read();
            start = reader.TokenStartIndex;
            if (into.ContainsKey(name)) throw new JsonException($"'{name}' is given twice.");
            // Otherwise a style without a base would be written over the object of the one before.
            _base = null;
            if (ReadFrom(reader) is { } from)
                _base = into.TryGetValue(from, out var found)
                    ? copy(found)
                    : throw new JsonException($"'{name}' builds on '{from}', which does not stand above it.");
            into[name] = JsonSerializer.Deserialize<T>(ref reader, _options)!;
        }
    }

    /// <summary>Looks ahead at the first field.</summary>
    private static string? ReadFrom(Utf8JsonReader reader) =>
        reader.TokenType == JsonTokenType.StartObject && reader.Read() && reader.TokenType == JsonTokenType.PropertyName
        && reader.ValueTextEquals("from") && reader.Read() ? reader.GetString() : null;

    private void StartFromBase(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object || type.CreateObject is not { } create) return;
        type.CreateObject = () => _base ?? create();
        // Unknown fields are refused, so "from" has to be declared; ReadFrom has used its value,
        // which is dropped here.
        var from = type.CreateJsonPropertyInfo(typeof(string), "from");
        from.Set = (_, _) => { };
        type.Properties.Add(from);
    }
}
