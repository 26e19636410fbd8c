namespace Engine.Painting.Surfaces;

/// <summary>Gives the painted surface for a style and a size; equal wishes share one picture.</summary>
/// <param name="atOnce">Large patterns too are painted in the frame that first shows them.</param>
public sealed class SurfacePainter(Atlas atlas, StateStyle states, bool atOnce = true)
{
    /// <summary>
    /// Pixels from which rays and dots are painted by a worker, the bare surface standing in meanwhile: a whole screen of them takes
    /// frames.
    /// </summary>
    private const int LargeArea = 20_000;

    private readonly StampCache<Key, Surface> _surfaces = new();
    private readonly Dictionary<(SurfaceStyle, Rgba), SurfaceStyle> _dyed = [];
    private readonly Dictionary<SurfaceStyle, SurfaceStyle> _full = [], _bare = [];

    /// <summary>The style with a colour over its face and lip, but not over its line and cut edge.</summary>
    internal SurfaceStyle Dyed(SurfaceStyle style, Rgba colour)
    {
        if (_dyed.TryGetValue((style, colour), out var dyed)) return dyed;
        dyed = style.Copy();
        (dyed.Face, dyed.LipColour) = (new Shade(style.Face.Top * colour, style.Face.Bottom * colour), style.LipColour * colour);
        return _dyed[(style, colour)] = dyed;
    }

    /// <summary>The style of a bar's fill that has reached the end, which is as round as the start.</summary>
    internal SurfaceStyle Full(SurfaceStyle style)
    {
        if (style.Corners is not { } corners) return style;
        if (_full.TryGetValue(style, out var full)) return full;
        full = style.Copy();
        full.Corners = [corners[0], corners[0], corners[3], corners[3]];
        return _full[style] = full;
    }

    /// <summary>
    /// Width and height are real pixels, the scale is that of the screen. A button on its way down says how far
    /// it is pressed, from 0 to 1.
    /// </summary>
    public Surface Get(SurfaceStyle style, int width, int height, float scale, SurfaceState state = SurfaceState.Normal, float press = 0)
    {
        if (state == SurfaceState.Pressed) press = press > 0 ? press : 1;
        else if (state == SurfaceState.Disabled) press = 0;
        var size = new SurfaceSize(style, states, state, width, height, scale, Math.Clamp(press, 0, 1));
        var key = new Key(style, (int)state, size.Width, height, size.Drop, scale);
        if (_surfaces.TryFind(key, out var surface)) return surface;
        bool isSlow = !atOnce && width * height >= LargeArea && (style.Rays > 0 || style.Dots.A > 0);
        var substitute = isSlow ? Get(Bare(style), width, height, scale, state, press) : null;
        return _surfaces.Keep(key, new Surface(atlas, style, states, state, size) { Substitute = substitute });
    }

    private SurfaceStyle Bare(SurfaceStyle style)
    {
        if (_bare.TryGetValue(style, out var bare)) return bare;
        bare = style.Copy();
        (bare.Rays, bare.Dots) = (0, default);
        return _bare[style] = bare;
    }

    /// <summary>The state is a number, since hashing an enum takes memory, and every surface is looked up in every frame.</summary>
    private readonly record struct Key(SurfaceStyle Style, int State, int Width, int Height, int Drop, float Scale);
}
