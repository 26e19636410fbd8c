/*
 * Draws batches of textured triangles from one corner buffer that is filled once per list. Send
 * uploads the corners and returns their vertex array, Begin sets the state and binds that array,
 * and Draw relies on both for each batch.
 */
using Engine.Desktop.Card;
using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop.Drawing;

/// <summary>Draws the quads of the interface.</summary>
internal sealed class InterfacePainter
{
    private readonly ShaderProgram _program = new("interface.vert", "interface.frag", []);
    private readonly int _scale;
    /// <summary>
    /// The order of the fields gives the attribute places 0, 1 and 2.
    /// </summary>
    private readonly CornerBuffer<DrawCorner> _buffer = new(
        new CornerField(2, Rlgl.FLOAT, 0), new CornerField(2, Rlgl.FLOAT, DrawCorner.PartPlace),
        new CornerField(4, Rlgl.UNSIGNED_BYTE, DrawCorner.ColourPlace));

    public InterfacePainter() => _scale = _program.Find("uScale");

    public uint Send(DrawList list) => list.Corners.IsEmpty ? 0 : _buffer.Send(list.Corners);

    /// <summary>Between this and the next view of the world only quads may be drawn.</summary>
    public void Begin(uint corners, RenderTarget target)
    {
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        _program.Use();
        // Clip space is 2 wide, so at a width of 1280 one pixel is 2 / 1280 = 0.0015625.
        ShaderProgram.Set(_scale, new Vector2(2f / target.Width, 2f / target.Height));
        Rlgl.EnableVertexArray(corners);
    }

    public static void Draw(uint texture, int first, int count)
    {
        Rlgl.EnableTexture(texture);
        Rlgl.DrawVertexArray(first, count);
    }
}
