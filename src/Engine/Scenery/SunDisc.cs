/*
 * Paints a disc between two soft halos at the object's position, all sized from Size.
 */
using Engine.Rendering;

namespace Engine.Scenery;

/// <summary>A low sun in the haze, far behind everything.</summary>
public sealed class SunDisc : SpritePainter
{
    public float Size = 6.2f;

    protected internal override void Paint(Sprites sprites, float time)
    {
        var at = Transform.Position;
        sprites.Sprite(at, Size * 4.8f, SpriteMask.Soft, new Vector3(1, 0.55f, 0.25f), 0.75f);
        // Sprites raises the cover to the brightest channel, 1, times 0.95, so the disc hides most
        // of the halo before it.
        sprites.Sprite(at, Size, SpriteMask.Disc, new Vector3(1, 0.86f, 0.55f), 0.95f, 0.6f);
        sprites.Sprite(at, Size * 2.1f, SpriteMask.Soft, new Vector3(1, 0.8f, 0.5f), 0.6f);
    }
}
