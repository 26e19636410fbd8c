using System.Runtime.InteropServices;
using Engine.Painting;

namespace Engine.Rendering;

/// <summary>A corner of the interface as the graphics card gets it.</summary>
/// <param name="Position">In pixels from the bottom left.</param>
/// <param name="Part">Place in the texture, 0 to 1 from its upper left corner.</param>
/// <param name="Colour">Premultiplied; multiplies the texture.</param>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public readonly record struct DrawCorner(Vector2 Position, Vector2 Part, Rgba Colour)
{
    public const int PartPlace = 8, ColourPlace = 16;

    public static DrawCorner Mix(in DrawCorner a, in DrawCorner b, float t) =>
        new(Vector2.Lerp(a.Position, b.Position, t), Vector2.Lerp(a.Part, b.Part, t), Rgba.Mix(a.Colour, b.Colour, t));
}
