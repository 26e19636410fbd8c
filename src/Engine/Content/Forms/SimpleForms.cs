/*
 * Holds one SimpleForm for each engine value type in All, keyed by the exact type. The functions
 * here only convert: they return null for what does not fit, and SimpleForm.Read turns that null
 * into the report with the expected wording. Numbers is the shared check for vectors, angles,
 * colours and curve points, and ReadGradient builds on ReadColour.
 */
using Engine.Content.Source;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;

namespace Engine.Content.Forms;

/// <summary>The values that the engine itself knows.</summary>
internal static class SimpleForms
{
    /// <summary>
    /// The range of long ends at 2^53 = 9007199254740992 either way, because numbers arrive as
    /// double and beyond that a double can no longer hold each whole number.
    /// </summary>
    public static readonly Dictionary<Type, SimpleForm> All = new()
    {
        [typeof(string)] = new("a text", "string", v => v.Kind == SourceKind.Text ? v.Text : null),
        [typeof(bool)] = new("true or false", "boolean", v => v.Kind == SourceKind.Flag ? v.Flag : null),
        [typeof(float)] = new("a number", "number", v => v.Kind == SourceKind.Number ? (float)v.Number : null),
        [typeof(double)] = new("a number", "number", v => v.Kind == SourceKind.Number ? v.Number : null),
        [typeof(int)] = Whole(int.MinValue, int.MaxValue, number => (int)number),
        [typeof(uint)] = Whole(uint.MinValue, uint.MaxValue, number => (uint)number),
        [typeof(long)] = Whole(-(1L << 53), 1L << 53, number => (long)number),
        [typeof(short)] = Whole(short.MinValue, short.MaxValue, number => (short)number),
        [typeof(byte)] = Whole(byte.MinValue, byte.MaxValue, number => (byte)number),
        [typeof(Vector2)] = new("[x, y]", "array", v => Numbers(v, 2, 2) is { } n ? new Vector2(n[0], n[1]) : null),
        [typeof(Vector3)] = new("[x, y, z]", "array", v => Numbers(v, 3, 3) is { } n ? new Vector3(n[0], n[1], n[2]) : null),
        [typeof(Vector4)] = new("[x, y, z, w]", "array", v => Numbers(v, 4, 4) is { } n ? new Vector4(n[0], n[1], n[2], n[3]) : null),
        [typeof(Quaternion)] = new("[x, y, z] in degrees", "array",
            v => Numbers(v, 3, 3) is { } n ? Angles.ToRotation(new Vector3(n[0], n[1], n[2])) : null),
        [typeof(Colour)] = new("a colour such as \"#FFB52E\", \"#FFB52E80\", \"ink 40%\" or [2.5, 1.8, 0.4]", "string array", ReadColour),
        [typeof(Curve)] = new("a curve such as [[0, 0], [0.5, 2], [1, 0]]", "array", ReadCurve),
        [typeof(Gradient)] = new("colours such as [\"#FFFFFF\", \"#FF0000\"] or [[0, \"#FFFFFF\"], [0.2, \"#FF0000\"]]", "array",
            ReadGradient),
        [typeof(TimeSpan)] = new("seconds or a time such as \"1:30:00\"", "number string", ReadTime),
    };

    /// <summary>
    /// The range is tested before convert runs, so 300 for a byte gives null instead of a wrapped
    /// number. 3.0 counts as whole, 3.5 does not, and both bounds are allowed.
    /// </summary>
    private static SimpleForm Whole(double least, double most, Func<double, object> convert) =>
        new("a whole number", "integer", v => v.Kind == SourceKind.Number && v.Number == Math.Floor(v.Number) && v.Number >= least
            && v.Number <= most ? convert(v.Number) : null);

    /// <summary>
    /// Both limits are inclusive. A single item that is not a number rejects the whole list, so
    /// callers may index up to least without checking.
    /// </summary>
    private static float[]? Numbers(SourceValue written, int least, int most)
    {
        var items = written.Items;
        if (written.Kind != SourceKind.List || items.Length < least || items.Length > most) return null;
        float[] numbers = new float[items.Length];
        for (int i = 0; i < numbers.Length; i++)
        {
            if (items[i].Kind != SourceKind.Number) return null;
            numbers[i] = (float)items[i].Number;
        }
        return numbers;
    }

    private static object? ReadColour(SourceValue written)
    {
        // Text is tried as a colour of its own first, and only then as a name in the current look.
        // While PaintBox.Known is null, such names give null and are reported like any misfit.
        if (written.Kind == SourceKind.Text)
            return Colour.TryParse(written.Text, out var colour) ? colour : PaintBox.Known?.Look.TryColour(written.Text)?.Top.ToColour();
        // Three numbers get 1 as the fourth, so [2.5, 1.8, 0.4] becomes (2.5, 1.8, 0.4, 1).
        return Numbers(written, 3, 4) is { } n ? new Colour(n[0], n[1], n[2], n.Length > 3 ? n[3] : 1) : null;
    }

    /// <summary>Points of [x, y] are joined smoothly; [x, y, slope] and [x, y, slope in, slope out] say how.</summary>
    private static object? ReadCurve(SourceValue written)
    {
        if (written.Kind != SourceKind.List || written.Items.Length == 0) return null;
        float[]?[] points = written.Items.Select(item => Numbers(item, 2, 4)).ToArray();
        if (points.Any(point => point == null)) return null;
        // One point with a slope switches the whole curve to explicit slopes, and points of two
        // numbers then get slope 0. [0.5, 2, 1] uses 1 on both sides, while [0.5, 2, 1, -1] comes
        // in with 1 and leaves with -1.
        return points.All(point => point!.Length == 2)
            ? Curve.Through(points.Select(point => new Vector2(point![0], point[1])))
            : new Curve(points.Select(point => new CurvePoint(point![0], point[1], point.ElementAtOrDefault(2),
                point.Length > 3 ? point[3] : point.ElementAtOrDefault(2))));
    }

    private static object? ReadGradient(SourceValue written)
    {
        if (written.Kind != SourceKind.List || written.Items.Length == 0) return null;
        // For a list of stops these results are not used: a stop such as [0, "#FFFFFF"] is no
        // colour by itself and gives null here. The kind of the first item decides which way of
        // writing applies to all.
        object?[] colours = written.Items.Select(ReadColour).ToArray();
        if (written.Items[0].Kind == SourceKind.Text)
            return colours.Any(colour => colour == null) ? null : new Gradient([.. colours.Cast<Colour>()]);
        var stops = new List<GradientStop>();
        foreach (var item in written.Items)
        {
            // A stop is exactly a number and a colour; one bad stop rejects the gradient.
            if (item.Items.Length != 2 || item.Items[0].Kind != SourceKind.Number || ReadColour(item.Items[1]) is not Colour colour)
                return null;
            stops.Add(new GradientStop((float)item.Items[0].Number, colour));
        }
        return new Gradient(stops);
    }

    private static object? ReadTime(SourceValue written)
    {
        // The number 90 means 90 seconds, while the text "1:30:00" means an hour and a half.
        if (written.Kind == SourceKind.Number) return TimeSpan.FromSeconds(written.Number);
        return written.Kind == SourceKind.Text && TimeSpan.TryParse(written.Text, out var time) ? time : null;
    }
}
