/*
 * Turns UTF-8 JSON into a tree of SourceValue, each with its file and line. Read starts one
 * forward pass: ReadValue takes the token that the reader stands on and descends through
 * ReadFields and ReadItems, which move it on. Unfinished children wait on two lists that all
 * depths share as stacks. A repeated field name is reported and reading goes on; a JsonException
 * is reported and gives null.
 */
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Engine.Content.Source;

/// <summary>Reads JSON with comments and trailing commas into values that know their lines.</summary>
internal ref struct SourceReader
{
    private static readonly JsonReaderOptions Options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>
    /// Shared by all reads. A slot keeps the last name that fell into it, and the length has to
    /// stay a power of two for the mask in ReadName.
    /// </summary>
    private static readonly string?[] KnownNames = new string?[4096];

    private readonly List<SourceField> _openFields = [];
    private readonly List<SourceValue> _openItems = [];
    private readonly string _file;
    private readonly ReadOnlySpan<byte> _bytes;
    private readonly ProblemList _problems;
    /// <summary>
    /// Not readonly, or each Read would advance a mere copy of this struct.
    /// </summary>
    private Utf8JsonReader _json;
    private int _line = 1;
    private int _counted;

    private SourceReader(string file, ReadOnlySpan<byte> bytes, ProblemList problems)
    {
        _file = file;
        _bytes = bytes;
        _problems = problems;
        _json = new Utf8JsonReader(bytes, Options);
    }

    /// <summary>Nothing for a broken file, which is reported.</summary>
    public static SourceValue? Read(string file, ReadOnlySpan<byte> bytes, ProblemList problems)
    {
        // Utf8JsonReader rejects a byte order mark.
        if (bytes.StartsWith("\uFEFF"u8)) bytes = bytes[3..];
        var reader = new SourceReader(file, bytes, problems);
        try
        {
            reader._json.Read();
            var value = reader.ReadValue();
            reader._json.Read(); // anything behind the value is a mistake
            return value;
        }
        catch (JsonException exception)
        {
            // The exception counts lines from 0.
            problems.Add(file, (int)(exception.LineNumber ?? 0) + 1, "this is no valid JSON: " + Reason(exception));
            return null;
        }
    }

    private SourceValue ReadValue()
    {
        // Asked before the children are read, which move the reader to the closing bracket.
        int line = Line();
        switch (_json.TokenType)
        {
            case JsonTokenType.StartObject: return new SourceValue(_file, line, SourceKind.Record) { Fields = ReadFields() };
            case JsonTokenType.StartArray: return new SourceValue(_file, line, SourceKind.List) { Items = ReadItems() };
            case JsonTokenType.String: return new SourceValue(_file, line, SourceKind.Text) { Text = _json.GetString()! };
            case JsonTokenType.Number: return new SourceValue(_file, line, SourceKind.Number) { Number = _json.GetDouble() };
            case JsonTokenType.Null: return new SourceValue(_file, line, SourceKind.None);
            default: return new SourceValue(_file, line, SourceKind.Flag) { Number = _json.GetBoolean() ? 1 : 0 };
        }
    }

    private SourceField[] ReadFields()
    {
        // Fields of outer objects lie below start. In {"a":1,"b":{"c":2}} the inner object starts
        // at 1, takes "c" off again, and only then is "b" added there.
        int start = _openFields.Count;
        while (_json.Read() && _json.TokenType != JsonTokenType.EndObject)
        {
            string name = ReadName();
            int line = Line();
            // Both fields are kept; SourceValue's indexer finds the first.
            for (int i = start; i < _openFields.Count; i++)
                if (_openFields[i].Name == name)
                    _problems.Add(_file, line, $"'{name}' is written twice, first in line {_openFields[i].Line}");
            _json.Read();
            _openFields.Add(new SourceField(name, line, ReadValue()));
        }
        return Close(_openFields, start);
    }

    private SourceValue[] ReadItems()
    {
        int start = _openItems.Count;
        while (_json.Read() && _json.TokenType != JsonTokenType.EndArray) _openItems.Add(ReadValue());
        return Close(_openItems, start);
    }

    /// <summary>The last ones of the list, which belong together.</summary>
    private static T[] Close<T>(List<T> open, int start)
    {
        var closed = CollectionsMarshal.AsSpan(open)[start..].ToArray();
        open.RemoveRange(start, closed.Length);
        return closed;
    }

    /// <summary>The same few names return again and again: most need no new text.</summary>
    private string ReadName()
    {
        var bytes = _json.ValueSpan;
        // For "id": 2 * 31 + 105 * 7 + 100 * 131 + 100 * 17 = 15597, masked to slot 3309.
        ref string? known =
            ref KnownNames[(bytes.Length * 31
                + (bytes.Length == 0 ? 0 : bytes[0] * 7 + bytes[^1] * 131 + bytes[bytes.Length / 2] * 17)) & (KnownNames.Length - 1)];
        string? name = known;
        return name != null && _json.ValueTextEquals(name) ? name : known = _json.GetString()!;
    }

    /// <summary>The line of the present token. The JSON reader itself tells it only when it fails.</summary>
    private int Line()
    {
        // Counts only the bytes since the last call, so calls must follow token order: a smaller
        // index would make the slice throw. Line breaks in skipped comments count too.
        int at = (int)_json.TokenStartIndex;
        _line += _bytes[_counted..at].Count((byte)'\n');
        _counted = at;
        return _line;
    }

    /// <summary>Without the place at its end, which is told already.</summary>
    private static string Reason(JsonException exception)
    {
        int place = exception.Message.IndexOf(" LineNumber:", StringComparison.Ordinal);
        return place < 0 ? exception.Message : exception.Message[..place];
    }
}
