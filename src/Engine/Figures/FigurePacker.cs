namespace Engine.Figures;

/// <summary>Sorts the triangles of a finished figure by the passes that need them and packs it for the graphics card.</summary>
public sealed class FigurePacker
{
    /// <summary>The order in a piece's index list. What only one pass needs stands at an end, so that every pass has one range.</summary>
    private enum Need : byte { First, Both, Last, Nowhere }

    private const int MostVertices = ushort.MaxValue;

    private readonly record struct Batch(int FirstTriangle, int EndTriangle, int Vertices);

    private readonly Figure _figure;
    private readonly FigureProfile _profile;
    private readonly bool _isRoom;
    private readonly Need[] _needs;
    private readonly int[] _places;

    private FigurePacker(Figure figure, FigureProfile profile, bool isRoom)
    {
        (_figure, _profile, _isRoom) = (figure, profile, isRoom);
        _needs = new Need[figure.Triangles];
        for (int i = 0; i < _needs.Length; i++) _needs[i] = isRoom ? NeedInRoom(i) : NeedInFigure(i);
        _places = new int[figure.Vertices.Count];
        Array.Fill(_places, -1);
    }

    public static PackedFigure Pack(Figure figure, FigureProfile profile, bool isRoom)
    {
        var packer = new FigurePacker(figure, profile, isRoom);
        PackedPiece[] pieces = [.. packer.Pieces().Select(packer.Pack)];
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (var piece in pieces)
            foreach (ref readonly var vertex in piece.Vertices.AsSpan())
                (low, high) = (Vector3.Min(low, vertex.Position), Vector3.Max(high, vertex.Position));
        if (pieces.Length == 0) (low, high) = (Vector3.Zero, Vector3.Zero);
        return new PackedFigure(figure.Name, isRoom, pieces, [.. figure.Bones], [.. figure.Lamps], [.. figure.Glows])
        { Info = figure.Info, Low = low, High = high };
    }

    /// <summary>Large parts throw shadows and have outlines, middle ones only outlines, small ones neither.</summary>
    private Need NeedInFigure(int triangle)
    {
        float size = _figure.Vertices[_figure.Corners[triangle * 3]].PartSize;
        if (!HasLine(triangle) || size < _profile.SmallestOutlined) return Need.First;
        return size < _profile.SmallestShadow ? Need.Both : Need.Last;
    }

    /// <summary>What no usual camera sees is left out of a room's picture: back sides serve the outline only.</summary>
    private Need NeedInRoom(int triangle)
    {
        var (a, b, c) = Corners(triangle);
        var normal = -Vector3.Normalize(Vector3.Cross(b - a, c - a));
        bool line = HasLine(triangle) && _figure.Vertices[_figure.Corners[triangle * 3]].PartSize > _profile.SmallestOutlinedInRooms;
        if (!UsualViews.SeeFront(normal)) return line ? Need.Last : Need.Nowhere;
        return line && UsualViews.SeeBack(normal) ? Need.Both : Need.First;
    }

    private bool HasLine(int triangle)
    {
        for (int i = triangle * 3; i < triangle * 3 + 3; i++)
            if (_figure.Vertices[_figure.Corners[i]].Outline > 0) return true;
        return false;
    }

    private (Vector3 A, Vector3 B, Vector3 C) Corners(int triangle)
    {
        var (vertices, corners) = (_figure.Vertices, _figure.Corners);
        return (vertices[corners[triangle * 3]].Position, vertices[corners[triangle * 3 + 1]].Position,
            vertices[corners[triangle * 3 + 2]].Position);
    }

    /// <summary>The triangles of one solid stay together, which spares the graphics card vertex work.</summary>
    private IEnumerable<Batch> Parts()
    {
        for (int start = 0, end; start < _figure.Triangles; start = end)
        {
            int part = PartOf(start), first = int.MaxValue, last = 0;
            for (end = start; end < _figure.Triangles && PartOf(end) == part; end++)
                foreach (int corner in (ReadOnlySpan<int>)[_figure.Corners[end * 3], _figure.Corners[end * 3 + 1],
                    _figure.Corners[end * 3 + 2]])
                    (first, last) = (Math.Min(first, corner), Math.Max(last, corner));
            yield return new Batch(start, end, last - first + 1);
        }
    }

    private int PartOf(int triangle) => _figure.Vertices[_figure.Corners[triangle * 3]].Part;

    /// <summary>As many whole parts together as 16-bit indices allow.</summary>
    private IEnumerable<List<Batch>> Pieces()
    {
        var piece = new List<Batch>();
        int vertices = 0;
        foreach (var part in _isRoom ? Parts().OrderBy(DrawOrder) : Parts())
        {
            if (part.Vertices > MostVertices)
                throw new InvalidOperationException(
                    $"a single part of {_figure.Name} has {part.Vertices} vertices, {MostVertices} at most");
            if (vertices + part.Vertices > MostVertices)
            {
                yield return piece;
                (piece, vertices) = ([], 0);
            }
            piece.Add(part);
            vertices += part.Vertices;
        }
        if (piece.Count > 0) yield return piece;
    }

    /// <summary>Props from front to back, then the layers of the floor from the top down: hidden pixels are not painted twice.</summary>
    private float DrawOrder(Batch part)
    {
        const float FloorHeight = 0.12f;
        var ahead = Vector3.Normalize(new Vector3(0, -0.62f, 0.78f));
        float highest = float.MinValue, nearest = float.MaxValue;
        for (int i = part.FirstTriangle; i < part.EndTriangle; i++)
        {
            var (a, b, c) = Corners(i);
            var middle = (a + b + c) / 3;
            (highest, nearest) = (MathF.Max(highest, middle.Y), MathF.Min(nearest, Vector3.Dot(middle, ahead)));
        }
        return highest < FloorHeight ? 1000 - 100 * highest : nearest;
    }

    private PackedPiece Pack(List<Batch> parts)
    {
        var vertices = new List<PackedVertex>();
        var corners = new List<ushort>();
        Span<int> ends = stackalloc int[3];
        for (var need = Need.First; need <= Need.Last; need++)
        {
            foreach (var part in parts)
                for (int i = part.FirstTriangle; i < part.EndTriangle; i++)
                    if (_needs[i] == need) Add(i, vertices, corners);
            ends[(int)need] = corners.Count;
        }
        CornerRange all = new(0, ends[2]), upToBoth = new(0, ends[1]), fromBoth = new(ends[0], ends[2] - ends[0]),
            last = new(ends[1], ends[2] - ends[1]);
        return _isRoom
            // Rooms throw no moving shadows.
            ? new PackedPiece([.. vertices], [.. corners], Picture: upToBoth, Outline: fromBoth, Shadow: default)
            : new PackedPiece([.. vertices], [.. corners], Picture: all, Outline: fromBoth, Shadow: last);
    }

    private void Add(int triangle, List<PackedVertex> vertices, List<ushort> corners)
    {
        for (int i = triangle * 3; i < triangle * 3 + 3; i++)
        {
            int vertex = _figure.Corners[i];
            if (_places[vertex] < 0) // a vertex belongs to one part, and so to one piece
            {
                _places[vertex] = vertices.Count;
                vertices.Add(new PackedVertex(_figure.Vertices[vertex]));
            }
            corners.Add((ushort)_places[vertex]);
        }
    }
}
