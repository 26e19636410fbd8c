using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Abilities;

/// <summary>Triangles from an object's origin to each side of an outline on the floor, in the object's own space.</summary>
public sealed class FanMesh
{
    private static readonly Vector2 Middle = new(0.5f);

    private readonly List<Vector3> _vertices = [];
    private readonly List<Vector2> _uvs = [];
    private readonly List<int> _indices = [];

    /// <summary>The origin, then the outline.</summary>
    public IReadOnlyList<Vector3> Vertices => _vertices;

    /// <summary>The whole circle just fills the square from 0 to 1.</summary>
    public IReadOnlyList<Vector2> Uvs => _uvs;

    /// <summary>Three for each triangle. The last but one triangle is empty.</summary>
    public IReadOnlyList<int> Indices => _indices;

    /// <param name="outline">Points in the world, in the order of their angles.</param>
    public void Build(List<Vector3> outline, Transform owner, float radius)
    {
        _vertices.Clear();
        _uvs.Clear();
        _indices.Clear();
        _vertices.Add(Vector3.Zero);
        _uvs.Add(Middle);
        if (outline.Count == 0 || radius <= 0) return;
        foreach (var point in outline)
        {
            var local = owner.ToLocal(point);
            _vertices.Add(local);
            _uvs.Add(Middle + local.ToVector2XZ() / (2 * radius));
        }
        for (int i = 0; i < outline.Count - 1; i++) _indices.AddRange([0, i + 1, i + 2]);
        _indices.AddRange([0, 0, 0, 0, outline.Count, 1]);
    }
}
