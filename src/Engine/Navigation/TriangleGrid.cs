/*
 * Sorts triangles into a grid of squares once, so that a lookup tests only the few near a point.
 * The constructor measures the floor, then passes over all triangles twice, first to count the
 * entries of each square and then to fill them in. Find turns a point into a square and asks its
 * triangles one by one. Squares and triangles are matched by bounding box, so Contains has the
 * last word.
 */
namespace Engine.Navigation;

/// <summary>Tells which triangle lies under a point, by squares that know the triangles over them.</summary>
internal sealed class TriangleGrid
{
    private const float SquareSize = 1;
    private const int MostSquaresAcross = 128;

    private readonly Triangle[] _triangles;
    private readonly Vector2 _corner;
    private readonly float _size;
    private readonly int _columns, _rows;
    /// <summary>
    /// The triangles of square s are in _members from _starts[s] up to, but without, _starts[s +
    /// 1].
    /// </summary>
    private readonly int[] _starts, _members;

    public TriangleGrid(Triangle[] triangles)
    {
        _triangles = triangles;
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var triangle in triangles)
        {
            var (min, max) = Bounds(triangle);
            (low, high) = (Vector2.Min(low, min), Vector2.Max(high, max));
        }
        // Without triangles the extreme start values would remain; this leaves a single empty
        // square.
        if (triangles.Length == 0) (low, high) = (Vector2.Zero, Vector2.Zero);
        _corner = low;
        // A floor 20 wide keeps squares of 1, one 256 wide gets squares of 2, which limits the
        // grid's memory.
        _size = Math.Max(SquareSize, Math.Max(high.X - low.X, high.Y - low.Y) / MostSquaresAcross);
        (_columns, _rows) = ((int)((high.X - low.X) / _size) + 1, (int)((high.Y - low.Y) / _size) + 1);

        _starts = new int[_columns * _rows + 1];
        ForEachSquare((square, _) => _starts[square + 1]++);
        // Counts of 2, 0 and 3 become starts of 0, 2, 2 and 5; the last is the total.
        for (int i = 1; i < _starts.Length; i++) _starts[i] += _starts[i - 1];
        _members = new int[_starts[^1]];
        int[] filled = new int[_columns * _rows];
        ForEachSquare((square, triangle) => _members[_starts[square] + filled[square]++] = triangle);
    }

    /// <summary>The triangle, or `Triangle.Nothing` beside the floor.</summary>
    public int Find(Vector2 point)
    {
        var place = (point - _corner) / _size;
        // Written as a negation so that NaN is turned away too. It also keeps far points from the
        // cast to int.
        if (!(place.X > -1 && place.Y > -1 && place.X < _columns + 1 && place.Y < _rows + 1)) return Triangle.Nothing;
        int square = Clamp(place.X, _columns) + Clamp(place.Y, _rows) * _columns;
        // Members rise by index, so on a shared side the lower triangle wins.
        for (int i = _starts[square]; i < _starts[square + 1]; i++)
            if (_triangles[_members[i]].Contains(point)) return _members[i];
        return Triangle.Nothing;
    }

    private void ForEachSquare(Action<int, int> call)
    {
        for (int i = 0; i < _triangles.Length; i++)
        {
            var (min, max) = Bounds(_triangles[i]);
            var (from, to) = ((min - _corner) / _size, (max - _corner) / _size);
            for (int row = Clamp(from.Y, _rows); row <= Clamp(to.Y, _rows); row++)
                for (int column = Clamp(from.X, _columns); column <= Clamp(to.X, _columns); column++) call(column + row * _columns, i);
        }
    }

    /// <summary>A little wider than the triangle, which also holds points a hair beside it.</summary>
    private static (Vector2 Min, Vector2 Max) Bounds(in Triangle triangle) => (
        Vector2.Min(triangle.A, Vector2.Min(triangle.B, triangle.C)) - new Vector2(0.001f),
        Vector2.Max(triangle.A, Vector2.Max(triangle.B, triangle.C)) + new Vector2(0.001f));

    /// <summary>
    /// The cast cuts towards zero, and a place on the far edge falls into the last square.
    /// </summary>
    private static int Clamp(float place, int count) => Math.Clamp((int)place, 0, count - 1);
}
