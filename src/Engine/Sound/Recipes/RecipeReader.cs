using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Sound.Music;
using Engine.Sound.Synthesis.Generators;

namespace Engine.Sound.Recipes;

/// <summary>Reads files of recipes and gathers the mistakes of all of them, each with its file and line.</summary>
internal sealed class RecipeReader
{
    private static readonly JsonSerializerOptions Options = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters =
        {
            new RowConverter(),
            new WordConverter<IGenerator>(GeneratorNames.Get),
            new WordConverter<Tune>(Tune.Read),
            new WordConverter<Hertz>(note => new Hertz(Pitch.Frequency(Pitch.Read(note))), number => new Hertz(number)),
        },
    };

    private readonly List<string> _mistakes = [];
    private string _place = "";

    /// <summary>Hands over every named entry of a file, with its text.</summary>
    public void ReadEntries<T>(string file, Action<string, T, string> found)
    {
        byte[] text = File.ReadAllBytes(file);
        var reader = new Utf8JsonReader(text, new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        try
        {
            reader.Read();
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                string name = reader.GetString()!;
                reader.Read();
                int start = (int)reader.TokenStartIndex;
                reader.Skip();
                Read(file, text.AsSpan(0, start).Count((byte)'\n') + 1, name, text.AsSpan(start, (int)reader.BytesConsumed - start), found);
            }
        }
        catch (JsonException error)
        {
            _mistakes.Add($"{file}, line {error.LineNumber + 1}: {Plain(error)}");
        }
    }

    /// <summary>Hands over what a file holds as a whole, named after the file.</summary>
    public void Read<T>(string file, Action<string, T, string> found) =>
        Read(file, 1, Path.GetFileNameWithoutExtension(file), File.ReadAllBytes(file), found);

    /// <summary>Notes what is wrong with the entry just handed over.</summary>
    public void Check(Action check)
    {
        try
        {
            check();
        }
        catch (InvalidDataException error)
        {
            _mistakes.Add($"{_place}: {error.Message}");
        }
    }

    public void ThrowMistakes()
    {
        if (_mistakes.Count > 0) throw new InvalidDataException(string.Join(Environment.NewLine, _mistakes));
    }

    private void Read<T>(string file, int line, string name, ReadOnlySpan<byte> text, Action<string, T, string> found)
    {
        _place = $"{file}, line {line}, {name}";
        try
        {
            found(name, JsonSerializer.Deserialize<T>(text, Options)!, Encoding.UTF8.GetString(text));
        }
        catch (JsonException error)
        {
            _mistakes.Add($"{file}, line {line + error.LineNumber}, {name}: {Plain(error)}");
        }
    }

    /// <summary>Without the place that the JSON reader adds, which counts from the entry.</summary>
    private static string Plain(JsonException error) => error.Message.Split([" Path: ", " LineNumber: "], StringSplitOptions.None)[0];
}
