using System.Runtime.InteropServices;
using Engine.Figures.Solids;

namespace Engine.Figures.Recipes;

/// <summary>Adds solids to the mesh of a figure.</summary>
public sealed class PartWriter(Figure figure)
{
    private int _parts;

    /// <param name="matrix">Places the solid in the space of its bone.</param>
    /// <param name="mirrored">The same on the other side of the figure.</param>
    public void Add(Solid solid, Part part, in Matrix4x4 matrix, bool mirrored)
    {
        int first = figure.Vertices.Count;
        Matrix4x4.Invert(matrix, out var inverse);
        var normals = Matrix4x4.Transpose(inverse);
        var origin = figure.Bones[part.AnchorBone >= 0 ? part.AnchorBone : part.Bone].Rest;
        var flip = new Vector3(mirrored ? -1 : 1, 1, 1);
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        for (int i = 0; i < solid.Points.Count; i++)
        {
            var vertex = part.Vertex(solid.Along[i]);
            var normal = Vector3.TransformNormal(solid.Normals[i], normals);
            vertex.Position = Vector3.Transform(solid.Points[i], matrix) * flip + origin;
            vertex.Normal = (normal.LengthSquared() > 1e-12f ? Vector3.Normalize(normal) : Vector3.UnitY) * flip;
            vertex.Part = _parts;
            (low, high) = (Vector3.Min(low, vertex.Position), Vector3.Max(high, vertex.Position));
            figure.Vertices.Add(vertex);
        }
        var vertices = CollectionsMarshal.AsSpan(figure.Vertices);
        foreach (ref var vertex in vertices[first..]) vertex.PartSize = Vector3.Distance(low, high) / 2;
        AddTriangles(solid, vertices, first);
        _parts++;
    }

    /// <summary>
    /// The world is left-handed and front faces run counter-clockwise on the screen: their cross product points into the solid.
    /// </summary>
    private void AddTriangles(Solid solid, ReadOnlySpan<Vertex> vertices, int first)
    {
        for (int i = 0; i < solid.Corners.Count; i += 3)
        {
            int a = first + solid.Corners[i], b = first + solid.Corners[i + 1], c = first + solid.Corners[i + 2];
            ref readonly Vertex va = ref vertices[a], vb = ref vertices[b], vc = ref vertices[c];
            var cross = Vector3.Cross(vb.Position - va.Position, vc.Position - va.Position);
            if (cross.LengthSquared() < 1e-16f) continue;
            bool outwards = Vector3.Dot(cross, va.Normal + vb.Normal + vc.Normal) > 0;
            figure.Corners.AddRange((ReadOnlySpan<int>)(outwards ? [a, c, b] : [a, b, c]));
        }
    }
}
