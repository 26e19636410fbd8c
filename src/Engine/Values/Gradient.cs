/*
 * Blends linearly between colour stops, which are sorted once on construction so that a lookup can
 * walk them in order and hold the end colours outside their range.
 */
namespace Engine.Values;

public readonly record struct GradientStop(float At, Colour Colour);

/// <summary>Colours along a way from 0 to 1.</summary>
public sealed class Gradient
{
    private readonly GradientStop[] _stops;

    public Gradient(IEnumerable<GradientStop> stops) => _stops = [.. stops.OrderBy(stop => stop.At)];

    /// <summary>The colours at equal distances.</summary>
    public Gradient(params Colour[] colours)
        : this(colours.Select((colour, i) => new GradientStop(colours.Length == 1 ? 0 : i / (colours.Length - 1f), colour)))
    {
    }

    public IReadOnlyList<GradientStop> Stops => _stops;

    public Colour At(float part)
    {
        if (_stops.Length == 0) return Colour.White;
        if (part <= _stops[0].At) return _stops[0].Colour;
        for (int i = 1; i < _stops.Length; i++)
        {
            var (from, to) = (_stops[i - 1], _stops[i]);
            // Earlier stops were passed, so from.At <= part < to.At and the divisor is above zero
            // even where stops coincide: between 0 and 0.5, 0.2 gives 0.4.
            if (part < to.At) return Colour.Mix(from.Colour, to.Colour, (part - from.At) / (to.At - from.At));
        }
        return _stops[^1].Colour;
    }
}
