using Engine.Content;
using Engine.Objects;

namespace Engine.Tests.Content;

// Behaviours that templates and scenes of the tests are made of.

public sealed class Label : Behaviour
{
    [Authored] private string _text = "";
    [Authored] private float _size = 12;

    public string Text { get => _text; set => _text = value; }
    public float Size => _size;
}

public sealed class Panel : Behaviour
{
    [Authored] private Label? _title;
    [Authored] private SceneObject? _close;
    [Authored] private Label[] _rows = [];
    [Authored] private Label? _rowTemplate;
    [Authored] private AuthoredCalls _onOpen = new();

    public Label? Title => _title;
    public SceneObject? Close => _close;
    public Label[] Rows => _rows;
    public Label? RowTemplate => _rowTemplate;

    public void Open() => _onOpen.Invoke();
}

/// <summary>A place with a measure of its own.</summary>
public sealed class Box : Transform
{
    [Authored] private Vector2 _size;

    public Vector2 Size => _size;

    protected override Transform Copy()
    {
        var copy = new Box { _size = _size };
        copy.TakeFrom(this);
        return copy;
    }
}
