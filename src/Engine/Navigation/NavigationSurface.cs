using Engine.Loop;
using Engine.Objects;

namespace Engine.Navigation;

/// <summary>The floor of a room, which can be walked on while its object is active. Obstacles on objects below it are left out.</summary>
public sealed class NavigationSurface : Behaviour
{
    /// <summary>Polygons of x and z in the object's own space, which may overlap. Together they are the room.</summary>
    public Vector2[][] Floor = [];

    /// <summary>Polygons that nobody may enter, besides those of the props.</summary>
    public Vector2[][] Obstacles = [];

    /// <summary>Walls and obstacles keep the middle of every walker this far away.</summary>
    public float WalkerRadius = 0.4f;

    private NavigationMesh? _mesh;

    protected internal override void OnEnabled()
    {
        var obstacles = ToWorld(Obstacles);
        foreach (var prop in Object.GetAllBelow<NavigationObstacle>()) obstacles.Add(prop.Outline());
        _mesh = new NavigationMesh(ToWorld(Floor), obstacles, WalkerRadius, Transform.Position.Y);
        GameLoop.Current.Crowd.Floor.Add(_mesh);
    }

    protected internal override void OnDisabled()
    {
        if (_mesh != null) GameLoop.Current.Crowd.Floor.Remove(_mesh);
        _mesh = null;
    }

    private List<Vector2[]> ToWorld(Vector2[][] polygons) =>
        [.. polygons.Select(polygon => Array.ConvertAll(polygon, corner => Transform.ToWorld(corner.At(0)).Flat()))];
}
