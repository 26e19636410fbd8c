/*
 * Builds a box from six faces, then joins them with chamfer strips and corner triangles. Make owns
 * a table of corner points that both steps ask through Corner, so a chamfer uses the very points
 * of the faces beside it and blends between their normals. The faces can be split into cells; only
 * their inner and edge points are new, while the four corners stay shared.
 */
namespace Engine.Figures.Solids;

/// <summary>A box with chamfered edges. Every corner point belongs to one face, so the chamfers shade softly.</summary>
public static class BoxShape
{
    private static readonly int[] Signs = [-1, 1];

    /// <param name="cells">Faces get about this many cells along the longest side: vertex light and bending need them.</param>
    public static Solid Make(Vector3 size, float bevel, int cells)
    {
        var solid = new Solid();
        var half = size / 2;
        // At most 90% of the smallest half size, so that each face keeps some area: a side of 0.1
        // allows a bevel of 0.045.
        bevel = MathF.Min(bevel, MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.9f);
        // The key is the axis a face looks along and the three signs of the corner. Each corner of
        // the box thus has three points, one for each face that meets there.
        var known = new Dictionary<(int, int, int, int), int>();

        int Corner(int axis, int x, int y, int z)
        {
            if (known.TryGetValue((axis, x, y, z), out int corner)) return corner;
            // A point keeps its full distance along the axis of its face and moves in by the bevel
            // on the other two: size 1 and bevel 0.1 put a corner of the x face at (0.5, 0.4,
            // 0.4).
            var inset = new Vector3(axis == 0 ? 0 : bevel, axis == 1 ? 0 : bevel, axis == 2 ? 0 : bevel);
            var point = new Vector3(x, y, z) * (half - inset);
            var normal = axis == 0 ? new Vector3(x, 0, 0) : axis == 1 ? new Vector3(0, y, 0) : new Vector3(0, 0, z);
            return known[(axis, x, y, z)] = solid.Add(point, normal, 0.5f + point.Y / size.Y);
        }

        for (int axis = 0; axis < 3; axis++)
            foreach (int side in Signs)
            {
                int FaceCorner(int u, int v) =>
                    axis == 0 ? Corner(0, side, u, v) : axis == 1 ? Corner(1, u, side, v) : Corner(2, u, v, side);
                // The order goes round the face; AddFace relies on 0 to 1 being the u edge and 0
                // to 3 the v edge.
                int[] face = [FaceCorner(-1, -1), FaceCorner(1, -1), FaceCorner(1, 1), FaceCorner(-1, 1)];
                // The longest side sets the cell size for all faces, which keeps cells about
                // square: a box of 2 by 1 by 1 with 4 cells has cells of 0.5, so its long faces
                // get 4 by 2.
                AddFace(solid, face, MathF.Max(size.X, MathF.Max(size.Y, size.Z)) / cells, size.Y, cells);
            }
        // Without a bevel the points of a corner coincide and the strips would have no area.
        if (bevel > 0) AddChamfers(solid, Corner);
        return solid;
    }

    private static void AddFace(Solid solid, int[] corners, float cell, float height, int cells)
    {
        if (cells <= 1)
        {
            solid.AddQuad(corners[0], corners[1], corners[2], corners[3]);
            return;
        }
        // Reads back what Corner has added, so the corners must be in the solid before this runs.
        Vector3 a = solid.Points[corners[0]], b = solid.Points[corners[1]], c = solid.Points[corners[2]], d = solid.Points[corners[3]];
        var normal = solid.Normals[corners[0]];
        int columns = Math.Max(1, (int)MathF.Round(Vector3.Distance(a, b) / cell));
        int rows = Math.Max(1, (int)MathF.Round(Vector3.Distance(a, d) / cell));
        int[,] grid = new int[columns + 1, rows + 1];
        for (int i = 0; i <= columns; i++)
            for (int j = 0; j <= rows; j++)
            {
                bool corner = (i == 0 || i == columns) && (j == 0 || j == rows);
                var point = Vector3.Lerp(Vector3.Lerp(a, b, i / (float)columns), Vector3.Lerp(d, c, i / (float)columns), j / (float)rows);
                // The four ends of the grid take the existing corner indices, because the chamfers
                // hang on them; new points there would cut the shared link.
                grid[i, j] = corner
                    ? corners[i == 0 ? (j == 0 ? 0 : 3) : j == 0 ? 1 : 2]
                    : solid.Add(point, normal, 0.5f + point.Y / height);
            }
        for (int i = 0; i < columns; i++)
            for (int j = 0; j < rows; j++) solid.AddQuad(grid[i, j], grid[i + 1, j], grid[i + 1, j + 1], grid[i, j + 1]);
    }

    /// <summary>
    /// Each pair of signs gives one strip along x, one along y and one along z, 12 for the 12
    /// edges. The inner loop adds a triangle at each of the 8 corners, between the points of its
    /// three faces.
    /// </summary>
    private static void AddChamfers(Solid solid, Func<int, int, int, int, int> corner)
    {
        foreach (int u in Signs)
            foreach (int v in Signs)
            {
                solid.AddQuad(corner(1, -1, u, v), corner(1, 1, u, v), corner(2, 1, u, v), corner(2, -1, u, v));
                solid.AddQuad(corner(0, u, -1, v), corner(0, u, 1, v), corner(2, u, 1, v), corner(2, u, -1, v));
                solid.AddQuad(corner(0, u, v, -1), corner(0, u, v, 1), corner(1, u, v, 1), corner(1, u, v, -1));
                foreach (int w in Signs) solid.AddTriangle(corner(0, u, v, w), corner(1, u, v, w), corner(2, u, v, w));
            }
    }
}
