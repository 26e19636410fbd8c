/*
 * Behaviours and a special Transform for the template tests to write in JSON and read back. The
 * private authored fields are filled from the files, and the public properties show the tests what
 * arrived.
 */
using Engine.Content;
using Engine.Objects;

namespace Engine.Tests.Content;

// Behaviours that templates and scenes of the tests are made of.

public sealed class Caption : Behaviour
{
    [Authored] private string _text = "";
    [Authored] private float _size = 12;

    public string Text { get => _text; set => _text = value; }
    public float Size => _size;
}

public sealed class Board : Behaviour
{
    [Authored] private Caption? _title;
    [Authored] private SceneObject? _close;
    [Authored] private Caption[] _rows = [];
    [Authored] private Caption? _rowTemplate;
    [Authored] private AuthoredCalls _onOpen = new();

    public Caption? Title => _title;
    public SceneObject? Close => _close;
    public Caption[] Rows => _rows;
    public Caption? RowTemplate => _rowTemplate;

    public void Open() => _onOpen.Invoke();
}

/// <summary>A place with a measure of its own.</summary>
public sealed class Crate : Transform, IWrittenAs<Crate, string>
{
    [Authored] private Vector2 _size;

    public Vector2 Size => _size;

    /// <summary>
    /// Lets a file write "Crate": "square" instead of a group of fields. Other words throw a
    /// FormatException.
    /// </summary>
    public static Crate FromWritten(string written) =>
        written == "square" ? new Crate { _size = Vector2.One } : throw new FormatException("only squares have a name");

    /// <summary>
    /// Sets the size here and leaves the inherited state to TakeFrom. A new field of Crate must be
    /// added here too, or copies keep its default.
    /// </summary>
    protected override Transform Copy()
    {
        var copy = new Crate { _size = _size };
        copy.TakeFrom(this);
        return copy;
    }
}
