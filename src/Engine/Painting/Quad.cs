using Engine.Rendering;

namespace Engine.Painting;

/// <summary>
/// A piece of a texture at its place on the screen. Places are pixels with y up; the texture's rows run down,
/// so V0 belongs to the top. Colours are premultiplied, as the texture is: what is seen is texture x colour.
/// </summary>
public struct Quad
{
    public Texture Page;
    public float Left, Bottom, Right, Top;
    public float U0, V0, U1, V1;
    public Rgba TopColour, BottomColour;

    /// <summary>Cuts away what lies outside; says whether anything is left.</summary>
    public bool Cut(float left, float bottom, float right, float top)
    {
        if (left >= Right || right <= Left || bottom >= Top || top <= Bottom) return false;
        var (width, height) = (Right - Left, Top - Bottom);
        var (u, v) = (U1 - U0, V1 - V0);
        var (from, to) = (TopColour, BottomColour);
        var (cutLeft, cutRight) = (Math.Max(0, left - Left), Math.Max(0, Right - right));
        var (cutTop, cutBottom) = (Math.Max(0, Top - top), Math.Max(0, bottom - Bottom));
        Left += cutLeft;
        U0 += u * cutLeft / width;
        Right -= cutRight;
        U1 -= u * cutRight / width;
        Top -= cutTop;
        V0 += v * cutTop / height;
        TopColour = Rgba.Mix(from, to, cutTop / height);
        Bottom += cutBottom;
        V1 -= v * cutBottom / height;
        BottomColour = Rgba.Mix(from, to, 1 - cutBottom / height);
        return true;
    }
}
