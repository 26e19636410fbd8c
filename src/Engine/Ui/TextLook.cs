using Engine.Content;

namespace Engine.Ui;

/// <summary>A text style of the look by name, and if wanted another colour of the look: "row white".</summary>
public sealed record TextLook(string Style, string? Colour = null) : IWrittenAs<TextLook, string>
{
    public static TextLook FromWritten(string written)
    {
        var look = written.Split(' ', StringSplitOptions.RemoveEmptyEntries) switch
        {
            [var style] => new TextLook(style),
            [var style, var colour] => new TextLook(style, colour),
            _ => throw new FormatException("it takes a text style and perhaps a colour"),
        };
        PaintBox.Known?.Check(look);
        return look;
    }

    public static implicit operator TextLook(string written) => FromWritten(written);

    public override string ToString() => Colour == null ? Style : $"{Style} {Colour}";
}
