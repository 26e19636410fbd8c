using System.Text;

namespace Engine.Figures.Recipes;

/// <summary>The $names of a recipe. A used recipe sees those of its user and adds its own without changing his.</summary>
public sealed class Variables
{
    private const int DeepestChain = 10;
    private readonly Dictionary<string, string> _values;

    public Variables() => _values = [];
    public Variables(Variables outer) => _values = new(outer._values);

    public void Set(string name, string value) => _values[name] = value;
    public void SetIfMissing(string name, string value) => _values.TryAdd(name, value);

    /// <summary>A value may name further variables. Unknown names stay: they may be set later.</summary>
    public string FillIn(string text)
    {
        for (int i = 0; i < DeepestChain && text.Contains('$'); i++)
        {
            string filled = FillInOnce(text);
            if (filled == text) break;
            text = filled;
        }
        return text;
    }

    private string FillInOnce(string text)
    {
        var filled = new StringBuilder();
        int at = 0;
        while (text.IndexOf('$', at) is var dollar and >= 0)
        {
            filled.Append(text, at, dollar - at);
            at = dollar + 1;
            string? name = LongestName(text, at);
            filled.Append(name == null ? "$" : _values[name]);
            at += name?.Length ?? 0;
        }
        return filled.Append(text, at, text.Length - at).ToString();
    }

    /// <summary>$hair2 is the variable hair2 if there is one, else hair with a 2 behind it.</summary>
    private string? LongestName(string text, int start)
    {
        int end = start;
        while (end < text.Length && char.IsAsciiLetterOrDigit(text[end])) end++;
        for (; end > start; end--)
            if (_values.ContainsKey(text[start..end])) return text[start..end];
        return null;
    }
}
