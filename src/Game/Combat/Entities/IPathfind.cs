using Engine.Navigation;

namespace Talvik.Entities;

/// <summary>Somebody who can be sent somewhere.</summary>
public interface IPathfind
{
    /// <param name="rotateToFaceDirection">Whether the body turns to where it walks.</param>
    void NavigateTo(Vector3 target, bool rotateToFaceDirection = true);

    /// <summary>None while the way is not known yet.</summary>
    PathStatus? GetPathfindingStatus();

    /// <summary>Where the way begins, turns and ends; none without a way.</summary>
    Vector3[]? GetPath();

    void CancelNavigation();
}
