namespace Engine.Sound.Recipes;

/// <summary>A value over time: one number, or seconds and value in turn, [0, 800, 0.2, 200].</summary>
[Row]
public sealed class Contour
{
    private readonly float[] _points;

    public Contour(params float[] points)
    {
        if (points.Length != 1 && (points.Length < 4 || points.Length % 2 != 0))
            throw new FormatException("A curve is a number, or times and values in turn.");
        _points = points;
    }

    public bool IsFlat => _points.Length == 1;

    /// <summary>The value at a moment; <paramref name="even"/> steps by equal ratios, as the ear hears frequencies.</summary>
    public float At(double time, bool even = false)
    {
        if (IsFlat) return _points[^1];
        if (time <= _points[0]) return _points[1];
        for (int i = 2; i < _points.Length; i += 2)
        {
            if (time >= _points[i]) continue;
            float share = (float)((time - _points[i - 2]) / (_points[i] - _points[i - 2]));
            float from = _points[i - 1], to = _points[i + 1];
            return even ? from * MathF.Pow(to / from, share) : from + (to - from) * share;
        }
        return _points[^1];
    }
}
