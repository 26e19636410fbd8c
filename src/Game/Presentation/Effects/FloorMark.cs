using Engine.Rendering;
using Engine.Values;

namespace Talvik.Presentation.Effects;

/// <summary>A sign on the floor with a soft light inside, as long as it is there.</summary>
public sealed class FloorMark : SpritePainter
{
    /// <summary>Higher than any rug.</summary>
    private const float Height = 0.078f;

    public SpriteMask Mask = SpriteMask.Ring;
    public float Radius = 1;
    public Colour Colour = Colour.White;

    protected override void Paint(Sprites sprites, float time)
    {
        if (Colour.A <= 0) return;
        var place = Transform.Position + new Vector3(0, Height, 0);
        var light = new Vector3(Colour.R, Colour.G, Colour.B);
        sprites.Mark(place, Radius * 0.95f, SpriteMask.Soft, light, 0.3f * Colour.A);
        sprites.Mark(place, Radius, Mask, light, 0.95f * Colour.A, cover: 0.7f);
    }
}
