namespace Engine.Cameras;

/// <summary>What has to be in a picture, as the eye sees it, and from where and how widely all of it is seen.</summary>
internal sealed class Framing
{
    private readonly List<(Vector2 Low, Vector2 High, float Distance)> _parts = [];
    private Vector2 _upper, _lower, _farthest;

    public bool IsEmpty => _parts.Count == 0;

    /// <param name="upper">How far to the right and up the picture can be used, as shares of half its height.</param>
    /// <param name="lower">The same to the left and down.</param>
    /// <param name="farthest">Metres by which the eye may move to each side, up and down.</param>
    public void Begin(Vector2 upper, Vector2 lower, float farthest)
    {
        _parts.Clear();
        (_upper, _lower, _farthest) = (upper, lower, new Vector2(farthest));
    }

    /// <param name="seen">The middle, from the eye: to the right, up and ahead, in metres.</param>
    public void Add(Vector3 seen, Vector2 reach)
    {
        var at = new Vector2(seen.X, seen.Y);
        if (seen.Z >= 0.1f) _parts.Add((at - reach, at + reach, seen.Z));
    }

    /// <summary>
    /// The narrowest view that shows everything if the eye may move aside. Views are half their height at a distance of 1.
    /// </summary>
    public float NarrowestView(float narrowest, float widest)
    {
        if (Fits(narrowest)) return narrowest;
        float view = widest;
        for (float step = (widest - narrowest) / 2; step > 0.0005f; step /= 2)
            view -= Fits(view - step) ? step : 0;
        return view;
    }

    /// <summary>
    /// The place for the eye closest to the wish from which this view shows everything. Where the picture is not high enough, floor is cut
    /// off below rather than heads above.
    /// </summary>
    public Vector2 Nearest(Vector2 wish, float view)
    {
        var nearest = Nearest(wish, _upper * view, _lower * view);
        nearest.Y = MathF.Max(nearest.Y, Room(_upper * view, _lower * view).From.Y);
        return Vector2.Clamp(nearest, -_farthest, _farthest);
    }

    /// <summary>The same for a picture of which these shares can be used.</summary>
    public Vector2 Nearest(Vector2 wish, Vector2 upper, Vector2 lower)
    {
        var (from, to) = Room(upper, lower);
        return new Vector2(Near(from.X, to.X, wish.X), Near(from.Y, to.Y, wish.Y));

        static float Near(float from, float to, float wish) => from > to ? (from + to) / 2 : Math.Clamp(wish, from, to);
    }

    /// <summary>
    /// The place for the eye from which this view has as much room above as below. Aside it leans from there to where most are: one who
    /// stands alone is not to push them all to the edge.
    /// </summary>
    public Vector2 Middle(float view)
    {
        var (from, to) = Room(_upper * view, _lower * view);
        float sum = 0;
        foreach (var (low, high, _) in _parts) sum += (low.X + high.X) / 2;
        return Nearest(new Vector2((from.X + to.X) / 2 + sum / _parts.Count, from.Y + to.Y) / 2, view);
    }

    /// <summary>The narrowest view that shows everything from this place.</summary>
    public float ViewFrom(Vector2 place)
    {
        float view = 0;
        foreach (var (low, high, distance) in _parts)
        {
            var needed = Vector2.Max((high - place) / _upper, (place - low) / _lower) / distance;
            view = MathF.Max(view, MathF.Max(needed.X, needed.Y));
        }
        return view;
    }

    private bool Fits(float view)
    {
        var (from, to) = Room(_upper * view, _lower * view);
        return from.X <= to.X && from.Y <= to.Y;
    }

    private (Vector2 From, Vector2 To) Room(Vector2 upper, Vector2 lower)
    {
        var (from, to) = (new Vector2(float.MinValue), new Vector2(float.MaxValue));
        foreach (var (low, high, distance) in _parts)
            (from, to) = (Vector2.Max(from, high - upper * distance), Vector2.Min(to, low + lower * distance));
        return (from, to);
    }
}
