namespace Engine.Figures.Recipes;

/// <summary>A recipe line after its variables were filled in: the kind, plain words (a bone, mir ...) and name=value fields.</summary>
public sealed class Fields
{
    private readonly Dictionary<string, string> _values = [];

    public string Kind { get; }
    public List<string> Words { get; } = [];
    public IReadOnlyDictionary<string, string> Values => _values;

    public Fields(RecipeLine line, Variables variables)
    {
        Kind = line.Words[0];
        foreach (string word in line.Words.AsSpan(1))
        {
            string filled = variables.FillIn(word);
            int equals = filled.IndexOf('=');
            if (equals > 0) _values[filled[..equals]] = filled[(equals + 1)..];
            else Words.Add(filled);
        }
    }

    public bool Has(string name) => _values.ContainsKey(name);

    public string Text(string name, string fallback) => _values.GetValueOrDefault(name, fallback);

    public string Text(string name) => _values.GetValueOrDefault(name) ?? throw new RecipeException($"{Kind} needs {name}=");

    public string Word(string what) => Words.Count > 0 ? Words[0] : throw new RecipeException($"{Kind} needs {what}");

    public float Number(string name, float fallback) => _values.TryGetValue(name, out string? text) ? Numbers.Parse(text) : fallback;

    public float Positive(string name, float fallback) =>
        Number(name, fallback) is > 0 and var number ? number : throw new RecipeException($"{name}= must be above 0");

    public int Whole(string name, int fallback) => (int)Number(name, fallback);

    /// <param name="least">With fewer numbers than this the line is a mistake.</param>
    public float[] List(string name, int least = 1)
    {
        float[] numbers = Numbers.ParseList(Text(name));
        return numbers.Length >= least ? numbers : throw new RecipeException($"{name}= needs {least} numbers");
    }

    /// <summary>Missing numbers are zeros.</summary>
    public float[] ListOrZeros(string name, int count)
    {
        float[] numbers = Has(name) ? List(name) : [];
        return numbers.Length >= count ? numbers : [.. numbers, .. new float[count - numbers.Length]];
    }

    /// <summary>A single number stands for all three.</summary>
    public Vector3 Vector(string name, Vector3 fallback)
    {
        if (!Has(name)) return fallback;
        float[] n = List(name);
        return n.Length == 1 ? new Vector3(n[0]) : new Vector3(n[0], n[1], n.Length > 2 ? n[2] : 0);
    }

    public List<Vector2> Points(string name) => [.. List(name).Chunk(2).Where(p => p.Length == 2).Select(p => new Vector2(p[0], p[1]))];

    /// <summary>False where if= is empty, 0 or no, or not= is anything else.</summary>
    public bool Wanted => Yes(Text("if", "1")) && !Yes(Text("not", "0"));

    private static bool Yes(string text) => text is not ("" or "0" or "no");
}
