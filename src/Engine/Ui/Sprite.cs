using Engine.Content;

namespace Engine.Ui;

/// <summary>
/// A picture by name: a surface of the look ("button-go"), an icon ("bolt") or a piece of art ("heroes/bruna-bust"), then for the last two
/// how it is finished ("bolt white-line"), and other colours for an icon ("nerds white-line accent=lockers"). "plain" is a white
/// rectangle.
/// </summary>
public sealed record Sprite(string Name) : IWrittenAs<Sprite, string>
{
    internal const string NoStyle = "own";

    public static readonly Sprite Plain = new("plain");

    /// <summary>A picture style of the look.</summary>
    public string Style { get; init; } = NoStyle;

    /// <summary>Colours of the look.</summary>
    public string? Main { get; init; }
    public string? Accent { get; init; }

    public static Sprite FromWritten(string written)
    {
        string[] words = written.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0) throw new FormatException("it has no name");
        var sprite = new Sprite(words[0]);
        foreach (string word in words.AsSpan(1))
        {
            string[] pair = word.Split('=');
            sprite = pair switch
            {
                [var style] => sprite with { Style = style },
                ["main", var colour] => sprite with { Main = colour },
                ["accent", var colour] => sprite with { Accent = colour },
                _ => throw new FormatException($"'{word}' is neither a style nor main=colour nor accent=colour"),
            };
        }
        PaintBox.Known?.Check(sprite);
        return sprite;
    }
}
