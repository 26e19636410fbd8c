using System.Globalization;

namespace Engine.Content.Source;

/// <summary>A value as it is written in a file, with the place where it stands.</summary>
public sealed class SourceValue(string file, int line, SourceKind kind)
{
    public string File => file;
    public int Line => line;
    public SourceKind Kind => kind;

    /// <summary>A text, items or fields: there are many values, and each has one of them at most.</summary>
    private readonly object? _content;

    public bool Flag => Number != 0;
    public double Number { get; init; }

    public string Text
    {
        get => _content as string ?? "";
        init => _content = value;
    }

    public SourceValue[] Items
    {
        get => _content as SourceValue[] ?? [];
        init => _content = value;
    }

    public SourceField[] Fields
    {
        get => _content as SourceField[] ?? [];
        init => _content = value;
    }

    /// <summary>Stands for a step of a written path such as "a.b": what it leads through has to exist already.</summary>
    internal bool IsStep { get; init; }

    public SourceValue? this[string name]
    {
        get
        {
            foreach (var field in Fields)
                if (field.Name == name) return field.Value;
            return null;
        }
    }

    /// <summary>The same place with other fields.</summary>
    public SourceValue With(SourceField[] fields) => new(file, line, SourceKind.Record) { Fields = fields };

    /// <summary>The value as an error message names it.</summary>
    public override string ToString() => kind switch
    {
        SourceKind.None => "nothing",
        SourceKind.Flag => Flag ? "true" : "false",
        SourceKind.Number => $"the number {Number.ToString(CultureInfo.InvariantCulture)}",
        SourceKind.Text => $"the text \"{Text}\"",
        SourceKind.List => "a list",
        _ => "a group of fields",
    };
}

/// <param name="Line">Where its name stands.</param>
public readonly record struct SourceField(string Name, int Line, SourceValue Value);
