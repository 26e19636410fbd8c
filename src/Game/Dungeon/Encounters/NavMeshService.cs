/*
 * Keeps a set of the registered surfaces and derives one observable flag from it: registering a
 * surface raises the flag, and removing the last one lowers it.
 */
using Engine.Navigation;
using Engine.Streams;
using R3;

namespace Talvik.Encounters;

/// <summary>Knows whether any room has a floor now. Without one nobody walks.</summary>
public sealed class NavMeshService
{
    private readonly CurrentValue<bool> _observeNavMeshSurfaceActive = new(false);
    /// <summary>
    /// As a set it counts a surface registered twice once, so one removal is enough.
    /// </summary>
    private readonly HashSet<NavigationSurface> _currentNavmeshSurfaces = [];

    public Observable<bool> ObserveNavMeshSurfaceActive => _observeNavMeshSurfaceActive;

    public void RegisterNavMeshSurface(NavigationSurface surface)
    {
        _currentNavmeshSurfaces.Add(surface);
        if (!_observeNavMeshSurfaceActive.Value) _observeNavMeshSurfaceActive.Value = true;
    }

    public void UnregisterNavMeshSurface(NavigationSurface surface)
    {
        _currentNavmeshSurfaces.Remove(surface);
        if (_currentNavmeshSurfaces.Count == 0) _observeNavMeshSurfaceActive.Value = false;
    }
}
