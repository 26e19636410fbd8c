using Engine.Objects;

namespace Engine.Navigation;

/// <summary>All that can be walked on now: the meshes of the rooms that are there. They do not hang together.</summary>
public sealed class Floor
{
    /// <summary>A walker that appears this near to a mesh is put onto it.</summary>
    private const float StepOn = 1;

    private readonly List<NavigationMesh> _meshes = [];

    public bool AnyActive => _meshes.Count > 0;

    public void Add(NavigationMesh mesh) => _meshes.Add(mesh);

    public void Remove(NavigationMesh mesh) => _meshes.Remove(mesh);

    /// <summary>The point where one can stand nearest to this one, if there is one within the distance.</summary>
    public bool TryNearest(Vector3 point, float within, out Vector3 nearest) => FindNearest(point, within, out nearest) != null;

    internal bool Holds(NavigationMesh mesh) => _meshes.PlaceOf(mesh) >= 0;

    internal NavigationMesh? FindUnder(Vector3 point) => FindNearest(point, StepOn, out _);

    private NavigationMesh? FindNearest(Vector3 point, float within, out Vector3 nearest)
    {
        NavigationMesh? best = null;
        nearest = point;
        for (int i = 0; i < _meshes.Count; i++)
        {
            if (!_meshes[i].TryNearest(point, within, out var candidate)) continue;
            (best, nearest, within) = (_meshes[i], candidate, Vector3.Distance(point, candidate));
        }
        return best;
    }
}
