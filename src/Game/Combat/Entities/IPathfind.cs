using Engine.Navigation;

namespace Talvik.Entities;

/// <summary>Something that walks along paths on the navigation mesh.</summary>
public interface IPathfind
{
    /// <param name="rotateToFaceDirection">Whether the body turns to where it walks.</param>
    void NavigateTo(Vector3 target, bool rotateToFaceDirection = true);

    /// <summary>None while a path is still being computed, which a `Walker` does at once.</summary>
    PathStatus? GetPathfindingStatus();

    /// <summary>The corner points of the present path; none without a path.</summary>
    Vector3[]? GetPath();

    void CancelNavigation();
}
