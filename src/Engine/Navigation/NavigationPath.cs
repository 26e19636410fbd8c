using System.Runtime.InteropServices;

namespace Engine.Navigation;

/// <summary>A way across the floor. It may be filled again and again.</summary>
public sealed class NavigationPath
{
    private readonly List<Vector3> _corners = new(32);

    public PathStatus Status { get; internal set; } = PathStatus.Invalid;

    /// <summary>Where the way begins, turns and ends; empty when there is none.</summary>
    public ReadOnlySpan<Vector3> Corners => CollectionsMarshal.AsSpan(_corners);

    public float Length => LengthFrom(0);

    internal float LengthFrom(int corner)
    {
        float length = 0;
        for (int i = corner + 1; i < _corners.Count; i++) length += Vector3.Distance(_corners[i - 1], _corners[i]);
        return length;
    }

    internal void Clear()
    {
        _corners.Clear();
        Status = PathStatus.Invalid;
    }

    internal void Add(Vector3 corner)
    {
        if (_corners.Count == 0 || _corners[^1] != corner) _corners.Add(corner);
    }
}
