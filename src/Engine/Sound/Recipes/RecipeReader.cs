using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using Engine.Sound.Music;
using Engine.Sound.Synthesis.Generators;

namespace Engine.Sound.Recipes;

/// <summary>Reads files of recipes and gathers the mistakes of all of them, each with its file and line.</summary>
internal sealed class RecipeReader(string folder)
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

    private readonly string _folderName = Path.GetFileName(Path.TrimEndingDirectorySeparator(folder));
    private readonly ProblemList _problems = new();
    private string _file = "", _entry = "";
    private int _line;

    /// <summary>The paths of files in the folder, in the order of their names.</summary>
    public IEnumerable<string> Find(string pattern) =>
        Directory.GetFiles(folder, pattern).Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal);

    /// <summary>Hands over every named entry of a file, with its text.</summary>
    public void ReadEntries<T>(string file, Action<string, T, string> found)
    {
        byte[] text = Open(file);
        var reader = new Utf8JsonReader(text,
            new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        try
        {
            reader.Read();
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                string name = reader.GetString()!;
                reader.Read();
                int start = (int)reader.TokenStartIndex;
                reader.Skip();
                _line = text.AsSpan(0, start).Count((byte)'\n') + 1;
                Read(name, text.AsSpan(start, (int)reader.BytesConsumed - start), found);
            }
        }
        catch (JsonException error)
        {
            _problems.Add($"{_folderName}/{file}", (int)(error.LineNumber ?? 0) + 1, Plain(error));
        }
    }

    /// <summary>Hands over what a file holds as a whole, named after the file.</summary>
    public void Read<T>(string file, Action<string, T, string> found) => Read(Path.GetFileNameWithoutExtension(file), Open(file), found);

    /// <summary>Notes what is wrong with the entry just handed over.</summary>
    public void Check(Action check)
    {
        try
        {
            check();
        }
        catch (FormatException error)
        {
            foreach (string problem in error.Message.Split(Environment.NewLine)) Report(0, problem);
        }
    }

    public void ThrowProblems()
    {
        var problems = _problems.Sorted();
        if (problems.Count > 0) throw new ContentException(problems);
    }

    private byte[] Open(string file)
    {
        (_file, _line) = (file, 1);
        return File.ReadAllBytes(Path.Combine(folder, file));
    }

    private void Read<T>(string name, ReadOnlySpan<byte> text, Action<string, T, string> found)
    {
        _entry = name;
        try
        {
            found(name, JsonSerializer.Deserialize<T>(text, Options)!, Encoding.UTF8.GetString(text));
        }
        catch (JsonException error)
        {
            Report((int)(error.LineNumber ?? 0), Plain(error));
        }
    }

    /// <param name="line">Counted from the start of the entry.</param>
    private void Report(int line, string problem) => _problems.Add($"{_folderName}/{_file}", _line + line, $"{_entry}: {problem}");

    /// <summary>Without the place that the JSON reader adds, which counts from the entry.</summary>
    private static string Plain(JsonException error) => error.Message.Split([" Path: ", " LineNumber: "], StringSplitOptions.None)[0];
}
