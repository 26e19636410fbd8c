using Engine.Content;

namespace Engine.Ui;

/// <summary>Puts its children into cells of one size, row by row from the upper left.</summary>
public sealed class Grid : LayoutGroup
{
    [Authored(Required = true)] private Vector2 _cell = new(100, 100);

    /// <summary>Between neighbours across, and up and down.</summary>
    [Authored] private Vector2 _gap;

    /// <summary>Number of columns; 0 for as many as fit.</summary>
    [Authored] private int _columns;

    /// <summary>Where the rows stand when they do not fill the grid.</summary>
    [Authored] private Align _align;

    /// <summary>A short last row is aligned by itself, instead of beginning below the first cell.</summary>
    [Authored] private bool _alignsLastRow;

    public Vector2 Cell => _cell;
    public Vector2 Gap => _gap;

    /// <summary>Writing 0 asks for as many as fit.</summary>
    public int Columns
    {
        set => _columns = value;
        get
        {
            if (_columns > 0) return _columns;
            float room = Rect.Size.X - _padding.Both(0) + _gap.X;
            return Math.Max(1, (int)(room / (_cell.X + _gap.X) + 0.001f));
        }
    }

    public override float GetSize(int axis)
    {
        int count = axis == 0 ? (_columns > 0 ? _columns : Items.Count) : (Items.Count + Columns - 1) / Columns;
        return _padding.Both(axis) + Math.Max(0, count * (_cell[axis] + _gap[axis]) - _gap[axis]);
    }

    protected internal override void Arrange(int axis)
    {
        int columns = Columns;
        float spare = Rect.Size.X - _padding.Both(0) - (Math.Min(columns, Math.Max(1, Items.Count)) * (_cell.X + _gap.X) - _gap.X);
        float left = _padding.Left + _align.Offset(spare);
        int missing = _alignsLastRow && Items.Count > columns ? (columns - Items.Count % columns) % columns : 0;
        int lastRow = (Items.Count - 1) / columns;
        float top = Rect.Size.Y - _padding.Top;
        for (int i = 0; i < Items.Count; i++)
        {
            float start = axis == 0
                ? left + (i % columns + (i / columns == lastRow ? _align.Offset(missing) : 0)) * (_cell.X + _gap.X)
                : top - i / columns * (_cell.Y + _gap.Y) - _cell.Y;
            Items[i].LayOut(axis, start, _cell[axis]);
        }
    }
}
