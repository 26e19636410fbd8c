using Engine.Rendering;
using Engine.Values;

namespace Talvik.Presentation.Effects;

/// <summary>A sign on the floor on a dark ground, so that it shows on any floor, as long as it is there.</summary>
public sealed class FloorMark : SpritePainter
{
    /// <summary>Higher than any rug.</summary>
    private const float Height = 0.078f;

    private static readonly Vector3 Ground = new(0.04f, 0.05f, 0.18f);

    public SpriteMask Mask = SpriteMask.Ring;
    public float Radius = 1;
    public Colour Colour = Colour.White;

    protected override void Paint(Sprites sprites, float time)
    {
        if (Colour.A <= 0) return;
        var place = Transform.Position + new Vector3(0, Height, 0);
        var light = new Vector3(Colour.R, Colour.G, Colour.B);
        sprites.Mark(place, Radius * 1.1f, SpriteMask.Disc, Ground, 0.5f * Colour.A, cover: 1);
        sprites.Mark(place, Radius, Mask, light, Colour.A, cover: 1);
    }
}
