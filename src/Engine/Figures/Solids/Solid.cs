namespace Engine.Figures.Solids;

/// <summary>One closed surface in its own space. The winding of its triangles is free: the builder turns them by the normals.</summary>
public sealed class Solid
{
    public List<Vector3> Points { get; } = [];
    public List<Vector3> Normals { get; } = [];
    /// <summary>0 at one end and 1 at the other: colour gradients and the blend between two bones follow it.</summary>
    public List<float> Along { get; } = [];
    /// <summary>Three numbers of points for every triangle.</summary>
    public List<int> Corners { get; } = [];

    public int Add(Vector3 point, Vector3 normal, float along)
    {
        Points.Add(point);
        Normals.Add(normal);
        Along.Add(along);
        return Points.Count - 1;
    }

    public void AddTriangle(int a, int b, int c) => Corners.AddRange((ReadOnlySpan<int>)[a, b, c]);

    public void AddQuad(int a, int b, int c, int d)
    {
        AddTriangle(a, b, c);
        AddTriangle(a, c, d);
    }

    /// <summary>A surface that closes around: rows from one end to the other, columns around them.</summary>
    public void AddGrid(int columns, int rows, Func<int, int, (Vector3 Point, Vector3 Normal, float Along)> at)
    {
        int first = Points.Count;
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                var (point, normal, along) = at(column, row);
                Add(point, normal, along);
            }
        for (int row = 0; row < rows - 1; row++)
            for (int column = 0; column < columns; column++)
                AddCell(first + row * columns + column, first + row * columns + (column + 1) % columns, columns);
    }

    /// <summary>A grid around the origin whose normals follow from the neighbouring points.</summary>
    public void AddShell(int columns, int rows, Func<int, int, (Vector3 Point, float Along)> at)
    {
        int first = Points.Count;
        AddGrid(columns, rows, (column, row) =>
        {
            var (point, along) = at(column, row);
            return (point, Vector3.Zero, along);
        });
        float outwards = 0;
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                int i = first + row * columns + column;
                Normals[i] = GridNormal(first, columns, rows, column, row);
                outwards += Vector3.Dot(Normals[i], Points[i]);
            }
        if (outwards >= 0) return;
        for (int i = first; i < Points.Count; i++) Normals[i] = -Normals[i];
    }

    private void AddCell(int left, int right, int columns)
    {
        int upperLeft = left + columns, upperRight = right + columns;
        if (Apart(left, right)) AddTriangle(left, right, upperRight);
        if (Apart(upperLeft, upperRight)) AddTriangle(left, upperRight, upperLeft);
    }

    private bool Apart(int a, int b) => Vector3.DistanceSquared(Points[a], Points[b]) > 1e-12f;

    private Vector3 GridNormal(int first, int columns, int rows, int column, int row)
    {
        Vector3 At(int c, int r) => Points[first + r * columns + (c + columns) % columns];
        var around = At(column + 1, row) - At(column - 1, row);
        if (around.LengthSquared() < 1e-12f) // a pole: its row is one point, so take the next row
        {
            int next = row == 0 ? 1 : row == rows - 1 ? rows - 2 : row;
            around = At(column + 1, next) - At(column - 1, next);
        }
        var along = At(column, Math.Min(row + 1, rows - 1)) - At(column, Math.Max(row - 1, 0));
        var normal = Vector3.Cross(around, along);
        return Vector3.Normalize(normal.LengthSquared() < 1e-16f ? At(column, row) : normal);
    }
}
