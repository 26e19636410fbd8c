namespace Engine.Rendering;

/// <summary>
/// A picture in memory: rows from the top, four premultiplied bytes a pixel. Whoever draws keeps a copy on the graphics card
/// for as long as the picture lives, and renews the part that changed.
/// </summary>
public sealed class Texture(int width, int height)
{
    private int _firstChanged = int.MaxValue, _endChanged, _endPainted;

    public int Width { get; } = width;
    public int Height { get; } = height;
    public byte[] Pixels { get; } = new byte[width * height * 4];

    /// <summary>Grows with every change.</summary>
    public int Version { get; private set; }

    /// <summary>Says that pixels were painted in these rows. Whole rows lie together in memory and can be sent as they are.</summary>
    public void Changed(int firstRow, int rows)
    {
        Version++;
        _firstChanged = Math.Min(_firstChanged, Math.Max(0, firstRow - 1));
        _endChanged = Math.Max(_endChanged, Math.Min(Height, firstRow + rows + 1));
        _endPainted = Math.Max(_endPainted, _endChanged);
    }

    /// <summary>
    /// The rows that changed since this was last asked, and the one above and below, which is blended in at their edges. For the renderer
    /// only.
    /// </summary>
    /// <param name="all">All rows that were ever painted.</param>
    public (int First, int Count) TakeChangedRows(bool all)
    {
        var rows = all ? (0, _endPainted) : (_firstChanged, Math.Max(0, _endChanged - _firstChanged));
        (_firstChanged, _endChanged) = (int.MaxValue, 0);
        return rows;
    }
}
