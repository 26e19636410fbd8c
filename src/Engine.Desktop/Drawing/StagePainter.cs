using System.Runtime.InteropServices;
using Engine.Desktop.Card;
using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop.Drawing;

/// <summary>
/// Draws views of the world: shadow map, figures and rooms, outlines, sky, effects. No pass goes over the finished picture.
/// </summary>
internal sealed class StagePainter
{
    private const int FrontSides = 0, BackSides = 1; // what is culled

    private readonly ShadowMap _shadowMap = new();
    private readonly WorldPasses _passes;
    private readonly uint _masks, _noCorners = Rlgl.LoadVertexArray();
    private readonly int _skyScene, _skyColours, _spriteScene;

    /// <param name="masks">The shapes of all effects, as one texture.</param>
    public StagePainter(WorldPasses passes, uint masks)
    {
        (_passes, _masks) = (passes, masks);
        // For what is painted once: as strong as each pixel's alpha says, which is used up by that.
        Rlgl.SetBlendFactorsSeparate(Rlgl.DST_ALPHA, Rlgl.ONE_MINUS_DST_ALPHA, Rlgl.ZERO, Rlgl.ZERO, Rlgl.FUNC_ADD, Rlgl.FUNC_ADD);
        (_skyScene, _skyColours, _spriteScene) = (passes.Sky.Find("uScene"), passes.Sky.Find("uHeaven"), passes.Sprites!.Find("uScene"));
    }

    /// <param name="viewport">In pixels of the target; what lies outside of <paramref name="visible"/> is cut away.</param>
    public void Draw(StageCalls calls, RenderTarget target, in Area viewport, in Area visible)
    {
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();
        _shadowMap.Begin();
        Draw(calls, calls.Shadows);

        target.Begin(viewport, visible);
        _shadowMap.Show();
        Draw(calls, calls.Solids);
        if (calls.HasSky) DrawSky(calls);
        Draw(calls, calls.Fading);
        Rlgl.EnableColorBlend();
        Rlgl.DisableBackfaceCulling();
        if (calls.SpriteCorners > 0) DrawSprites(calls);
        Rlgl.DisableDepthTest();
        target.End();
    }

    private static void Draw(StageCalls calls, List<DrawCall> list)
    {
        Pass? pass = null;
        int values = -1;
        foreach (ref readonly var call in CollectionsMarshal.AsSpan(list))
        {
            if (call.Pass != pass)
            {
                Begin(call.Pass, pass, calls);
                (pass, values) = (call.Pass, -1);
            }
            if (call.Values != values) pass.Shader.SetFigure(calls.Values(call));
            values = call.Values;
            DrawMesh(call);
        }
        Rlgl.SetCullFace(BackSides);
        Rlgl.DisableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.EnableDepthTest();
    }

    private static unsafe void DrawMesh(in DrawCall call)
    {
        Rlgl.EnableVertexArray(call.Mesh);
        Rlgl.DrawVertexArrayElements(call.Corners.First, call.Corners.Count, null);
    }

    /// <summary>Sets all that passes differ in, whichever came before.</summary>
    private static void Begin(Pass pass, Pass? before, StageCalls calls)
    {
        // First, since the library puts away the shader when this changes.
        Rlgl.SetBlendMode(pass.Once ? BlendMode.CustomSeparate : BlendMode.AlphaPremultiply);
        if (pass.Shader != before?.Shader)
            pass.Shader.Use(pass.ForRooms ? calls.RoomScene : calls.Scene, pass.ForRooms ? calls.RoomLamps : calls.Lamps);
        Rlgl.SetCullFace(pass.BackSides ? FrontSides : BackSides);
        if (pass.Blended || pass.Once) Rlgl.EnableColorBlend();
        else Rlgl.DisableColorBlend();
        bool colours = !pass.DepthOnly && !pass.NotesCover;
        Rlgl.ColorMask(colours, colours, colours, !pass.DepthOnly);
        if (pass.OverAll) Rlgl.DisableDepthTest();
        else Rlgl.EnableDepthTest();
    }

    /// <summary>Behind everything, where nothing was painted.</summary>
    private void DrawSky(StageCalls calls)
    {
        _passes.Sky.Use();
        ShaderProgram.Set(_skyScene, calls.Scene.AsVectors());
        ShaderProgram.Set(_skyColours, calls.Heaven);
        Rlgl.EnableVertexArray(_noCorners);
        Rlgl.DrawVertexArray(0, 3);
    }

    private void DrawSprites(StageCalls calls)
    {
        Rlgl.DisableDepthMask();
        _passes.Sprites!.Use();
        ShaderProgram.Set(_spriteScene, calls.Scene.AsVectors());
        Rlgl.EnableTexture(_masks);
        Rlgl.EnableVertexArray(calls.SpriteMesh);
        Rlgl.DrawVertexArray(0, calls.SpriteCorners);
        Rlgl.EnableDepthMask();
    }
}
