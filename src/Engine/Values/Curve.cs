namespace Engine.Values;

/// <summary>A point of a curve, with the slopes at which the curve arrives and leaves.</summary>
public readonly record struct CurvePoint(float X, float Y, float SlopeIn, float SlopeOut)
{
    /// <summary>The curve waits at the point's height instead of moving to the next one.</summary>
    public static CurvePoint Step(float x, float y) => new(x, y, float.PositiveInfinity, float.PositiveInfinity);
}

/// <summary>A line through points, smooth where their slopes agree. Before the first and behind the last point it is level.</summary>
public sealed class Curve
{
    /// <summary>Straight from (0, 0) to (1, 1).</summary>
    public static readonly Curve Line = new([new CurvePoint(0, 0, 1, 1), new CurvePoint(1, 1, 1, 1)]);

    private readonly CurvePoint[] _points;

    public Curve(IEnumerable<CurvePoint> points) => _points = [.. points.OrderBy(point => point.X)];

    /// <summary>Smooth through all the points, without shooting over any of them.</summary>
    public static Curve Through(IEnumerable<Vector2> points)
    {
        var all = points.OrderBy(point => point.X).ToArray();
        return new Curve(all.Select((point, i) => new CurvePoint(point.X, point.Y, Slope(all, i), Slope(all, i))));
    }

    public float At(float x)
    {
        if (_points.Length == 0) return 0;
        if (x <= _points[0].X) return _points[0].Y;
        for (int i = 1; i < _points.Length; i++)
            if (x < _points[i].X) return Between(_points[i - 1], _points[i], x);
        return _points[^1].Y;
    }

    private static float Between(CurvePoint from, CurvePoint to, float x)
    {
        if (float.IsInfinity(from.SlopeOut) || float.IsInfinity(to.SlopeIn)) return from.Y;
        float width = to.X - from.X, t = (x - from.X) / width, rest = 1 - t;
        return rest * rest * ((1 + 2 * t) * from.Y + t * width * from.SlopeOut) + t * t * ((3 - 2 * t) * to.Y - rest * width * to.SlopeIn);
    }

    private static float Slope(Vector2[] points, int at)
    {
        if (points.Length == 1) return 0;
        if (at == 0) return Rise(points, 0);
        if (at == points.Length - 1) return Rise(points, at - 1);
        float before = Rise(points, at - 1), after = Rise(points, at);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }

    private static float Rise(Vector2[] points, int from)
    {
        float width = points[from + 1].X - points[from].X;
        return width <= 0 ? 0 : (points[from + 1].Y - points[from].Y) / width;
    }
}
