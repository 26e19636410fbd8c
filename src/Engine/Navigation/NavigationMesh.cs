namespace Engine.Navigation;

/// <summary>The floor of one room, as far as the middle of a walker may go: walls and obstacles are grown by its radius.</summary>
public sealed class NavigationMesh
{
    /// <summary>A goal this far beside the floor still counts as reached from its edge.</summary>
    private const float GoalReach = 1;

    /// <summary>Smaller islands are gaps between furniture. Whoever got in there would never come out.</summary>
    private const float SmallestIsland = 0.1f;

    private readonly Triangle[] _triangles;
    private readonly Edge[] _edges;
    private readonly TriangleGrid _grid;
    private readonly PathSearch _search;

    /// <param name="floor">Polygons of world x and z, which may overlap. Together they are the room.</param>
    /// <param name="obstacles">Polygons that nobody may enter.</param>
    public NavigationMesh(IEnumerable<Vector2[]> floor, IEnumerable<Vector2[]> obstacles, float walkerRadius, float height = 0)
    {
        Height = height;
        _triangles = Islands.Join(FloorPlan.Divide(floor, obstacles, walkerRadius), SmallestIsland);
        _edges = [.. FindEdges()];
        _grid = new TriangleGrid(_triangles);
        _search = new PathSearch(_triangles);
    }

    /// <summary>World y of the floor.</summary>
    public float Height { get; }

    /// <summary>Whether a walker may stand there; the height does not matter.</summary>
    public bool Contains(Vector3 point) => _grid.Find(point.Flat()) != Triangle.Nothing;

    /// <summary>The point of the floor nearest to this one, if there is one within the distance.</summary>
    public bool TryNearest(Vector3 point, float within, out Vector3 nearest)
    {
        bool found = TryNearest(point.Flat(), null, out var spot);
        nearest = spot.Position.At(Height);
        return found && Vector3.DistanceSquared(point, nearest) <= within * within;
    }

    /// <summary>Leads as near to the goal as one can get, however far away that is.</summary>
    public void FindPath(Vector3 from, Vector3 to, NavigationPath path) => FindPath(from, null, to, path);

    /// <param name="island">Where the way has to begin, if given.</param>
    internal void FindPath(Vector3 from, int? island, Vector3 to, NavigationPath path)
    {
        path.Clear();
        if (!TryNearest(from.Flat(), island, out var start) || !TryNearest(to.Flat(), null, out var goal)) return;
        path.Status = Vector2.Distance(goal.Position, to.Flat()) <= GoalReach ? PathStatus.Complete : PathStatus.Partial;
        island = IslandOf(start);
        if (IslandOf(goal) != island)
        {
            path.Status = PathStatus.Partial;
            TryNearest(to.Flat(), island, out goal);
        }
        path.Add(start.Position.At(Height));
        _search.Find(start.Position, start.Triangle, goal.Position, goal.Triangle, Height, path);
    }

    /// <param name="island">Looks there only, if given.</param>
    internal bool TryNearest(Vector2 point, int? island, out Spot nearest)
    {
        int under = _grid.Find(point);
        nearest = new Spot(point, under);
        if (under != Triangle.Nothing && (island == null || _triangles[under].Island == island)) return true;

        float best = float.PositiveInfinity;
        foreach (ref readonly var edge in _edges.AsSpan())
        {
            if (island != null && _triangles[edge.Triangle].Island != island) continue;
            var on = Ground.NearestOnLine(point, edge.From, edge.To);
            float distance = Vector2.DistanceSquared(point, on);
            if (distance >= best) continue;
            (best, nearest) = (distance, new Spot(on, edge.Triangle));
        }
        return best < float.PositiveInfinity;
    }

    internal int IslandOf(Spot spot) => _triangles[spot.Triangle].Island;

    private IEnumerable<Edge> FindEdges()
    {
        for (int i = 0; i < _triangles.Length; i++)
            for (int side = 0; side < 3; side++)
                if (_triangles[i].Across[side] == Triangle.Nothing)
                    yield return new Edge(_triangles[i].Side(side).From, _triangles[i].Side(side).To, i);
    }

    /// <summary>A point of the floor and the triangle under it.</summary>
    internal readonly record struct Spot(Vector2 Position, int Triangle);

    private readonly record struct Edge(Vector2 From, Vector2 To, int Triangle);
}
