using Engine.Content;
using Engine.Painting;
using Engine.Values;

namespace Engine.Ui;

/// <summary>A rectangle whose colours run from left to right.</summary>
public sealed class GradientFill : Graphic
{
    [Authored] private Gradient _gradient = new(Colour.White, Colour.Clear);

    public Gradient Gradient
    {
        get => _gradient;
        set => _gradient = value;
    }

    /// <summary>One piece from each colour to the next; whoever draws them turns top and bottom into left and right.</summary>
    internal override void Paint(in PaintSpot spot)
    {
        float from = 0;
        for (int i = 0; i <= _gradient.Stops.Count; i++)
        {
            float to = i < _gradient.Stops.Count ? _gradient.Stops[i].At : 1;
            if (to <= from) continue;
            var shade = new Shade(ColourAt(from), ColourAt(to));
            spot.Box.Atlas.Fill(spot.Into, spot.Corner.X + from * spot.Size.X, spot.Corner.Y, (to - from) * spot.Size.X,
                spot.Size.Y, shade);
            from = to;
        }
    }

    private Rgba ColourAt(float part)
    {
        var (at, tint) = (_gradient.At(part), Colour);
        return Rgba.Of(new Colour(at.R * tint.R, at.G * tint.G, at.B * tint.B, at.A * tint.A));
    }
}
