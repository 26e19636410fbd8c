using Engine.Loop;
using Engine.Objects;

namespace Engine.Navigation;

/// <summary>
/// Walks over the floor to where it is sent, around obstacles and others. Others may write its object's position at any time:
/// the walker goes on from there, and returns to the floor in its next step. While switched off it is in nobody's way.
/// </summary>
public sealed class Walker : Behaviour
{
    /// <summary>Walking speed in metres per second.</summary>
    public float Speed = 4;

    /// <summary>Metres that the walker keeps clear around itself.</summary>
    public float Radius = 0.4f;

    /// <summary>Metres per second that it gains, or loses, in a second.</summary>
    public float Acceleration = 20;

    /// <summary>Turning speed in degrees per second.</summary>
    public float TurnSpeed = 600;

    /// <summary>Whether the body turns to where it walks.</summary>
    public bool TurnsBody = true;

    /// <summary>Walks straight through others.</summary>
    public bool MindsNobody;

    private const float NearGoal = 1.5f, GoalDrift = 0.4f;

    private readonly NavigationPath _path = new();
    private Vector3 _destination, _foundFor;
    private Floor? _floor;
    private NavigationMesh? _mesh;
    private int _island;
    private int _corner;

    /// <summary>The place on the present mesh where it stood last. Most walkers stand still, and need not look it up again.</summary>
    private Vector2? _knownFloor;

    /// <summary>Without a way it runs out quickly; set to zero, the body stands at once.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>
    /// Where it was sent, or its own place when it has no way. Setting it finds the way at once, unless a far goal has moved only a little.
    /// </summary>
    public Vector3 Destination
    {
        get => HasPath ? _destination : Transform.Position;
        set
        {
            if (HasPath && _destination == value) return;
            _destination = value;
            if (!HasPath || IsWayOutdated(RemainingDistance)) FindPath();
        }
    }

    public bool HasPath => _path.Status != PathStatus.Invalid && PathStatus != PathStatus.Invalid; // the first is the cheaper question

    public PathStatus PathStatus => FindMesh() == null ? PathStatus.Invalid : _path.Status;

    /// <summary>Where the way begins, turns and ends.</summary>
    public ReadOnlySpan<Vector3> Corners => _path.Corners;

    /// <summary>Along the way; infinite without one.</summary>
    public float RemainingDistance => HasPath ? RemainingFrom(Transform.Position.Flat()) : float.PositiveInfinity;

    public bool IsOnMesh => FindMesh() != null;

    public void ResetPath() => _path.Clear();

    /// <summary>Stands there at once, also where there is no floor. It forgets its way.</summary>
    public void Warp(Vector3 position)
    {
        Transform.Position = position;
        Velocity = Vector3.Zero;
        ResetPath();
        _mesh = null;
    }

    /// <summary>The way it would take. There is none while it is not on the floor.</summary>
    public void CalculatePath(Vector3 goal, NavigationPath path)
    {
        path.Clear();
        FindMesh()?.FindPath(Transform.Position, _island, goal, path);
    }

    protected internal override void OnEnabled() => GameLoop.Current.Crowd.Add(this);

    protected internal override void OnDisabled() => GameLoop.Current.Crowd.Remove(this);

    /// <summary>Where the way ends.</summary>
    internal Vector2 PathEnd => _path.Corners[^1].Flat();

    internal void EnterFloor(Floor floor) => _floor = floor;

    internal void LeaveFloor()
    {
        _floor = null;
        _mesh = null;
        Velocity = Vector3.Zero;
        ResetPath();
    }

    /// <summary>The place on its floor nearest to this one. Nobody gets onto another island by being pushed.</summary>
    internal bool TryStand(Vector2 place, out Vector2 standing, out float height)
    {
        (standing, height) = (place, 0);
        if (FindMesh() is not { } mesh) return false;
        if (place != _knownFloor)
        {
            if (!mesh.TryNearest(place, _island, out var spot)) return false;
            _knownFloor = standing = spot.Position;
        }
        height = mesh.Height;
        return true;
    }

    internal bool IsFloor(Vector2 place) => _mesh!.Contains(place.At(0));

    /// <summary>A walker that follows a moving target keeps its path until it is near, instead of searching after every step.</summary>
    internal bool IsWayOutdated(float remaining) =>
        _destination != _foundFor && (remaining < NearGoal || !(Vector3.DistanceSquared(_destination, _foundFor) < GoalDrift * GoalDrift));

    internal void FindPath()
    {
        _foundFor = _destination;
        CalculatePath(_destination, _path);
        _corner = 1;
    }

    /// <summary>The next corner to walk to. One that lies behind counts as passed.</summary>
    internal Vector2 NextCorner(Vector2 place)
    {
        var corners = _path.Corners;
        for (; _corner < corners.Length - 1; _corner++)
        {
            var corner = corners[_corner].Flat();
            if (Vector2.Dot(corner - place, corner - corners[_corner - 1].Flat()) > 0) return corner;
        }
        return PathEnd;
    }

    internal float RemainingFrom(Vector2 place)
    {
        int next = Math.Min(_corner, _path.Corners.Length - 1);
        return Vector2.Distance(place, _path.Corners[next].Flat()) + _path.LengthFrom(next);
    }

    /// <summary>Rooms come and go: then it looks for other floor under its feet, and for its way there.</summary>
    private NavigationMesh? FindMesh()
    {
        if (_floor == null || (_mesh != null && _floor.Holds(_mesh))) return _mesh;
        var position = Transform.Position;
        _mesh = _floor.FindUnder(position);
        _knownFloor = null;
        if (_mesh != null && _mesh.TryNearest(position.Flat(), null, out var spot)) _island = _mesh.IslandOf(spot);
        if (_mesh == null) ResetPath();
        else if (_path.Status != PathStatus.Invalid) FindPath();
        return _mesh;
    }
}
