using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine.Desktop.Drawing;

/// <summary>
/// What all shaders of a view share, in the order of `uScene` in common.glsl. Matrices go as they are: the shaders read them as four
/// columns.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct SceneValues
{
    public Matrix4x4 ToClip;
    public Vector4 EyeAndTime, Right, Up;
    public Vector4 TowardsSun, Sun, Sky, Ground, Edge, TowardsEdge;
    public Vector4 FogAndStart, FogShareVignetteExposureFlicker, InkAndWidth, Viewport;
    public Matrix4x4 ToShadow;

    private const float DesignHeight = 720; // outlines are as wide as in a window of this height

    /// <param name="viewport">In pixels of the picture that is drawn.</param>
    /// <param name="pictureHeight">Height of the whole picture: the outlines of a small view in it are as wide as those around it.</param>
    public SceneValues(StageView view, in Area viewport, float pictureHeight, in Matrix4x4 toShadow)
    {
        var (light, fog, camera, time) = (view.Stage.Light, view.Stage.Fog, view.Camera, view.Stage.Time);
        ToClip = camera.ToClip;
        EyeAndTime = new Vector4(camera.Eye, time);
        (Right, Up) = (new Vector4(camera.Right, 0), new Vector4(camera.Up, 0));
        (Sun, Sky, Ground) = (new Vector4(light.Sun, 0), new Vector4(light.Sky, 0), new Vector4(light.Ground, 0));
        (TowardsSun, Edge, TowardsEdge) = (new Vector4(light.TowardsSun, 0), new Vector4(light.Edge, 0), new Vector4(light.TowardsEdge, 0));
        FogAndStart = new Vector4(fog.Colour, fog.From);
        float flicker = 1 + 0.05f * MathF.Sin(time * 9) + 0.03f * MathF.Sin(time * 23);
        FogShareVignetteExposureFlicker = new Vector4(1 / MathF.Max(fog.To - fog.From, 1e-3f), light.Vignette, light.Exposure, flicker);
        InkAndWidth = new Vector4(light.Ink, light.InkWidth * pictureHeight / DesignHeight * 2 / viewport.Height * camera.HalfHeight);
        Viewport = new Vector4(viewport.Left, viewport.Bottom, 1 / viewport.Width, 1 / viewport.Height);
        ToShadow = toShadow;
    }

    /// <summary>For rooms, which get less sun and sky.</summary>
    public readonly SceneValues ForRooms(Lighting light) =>
        this with { Sun = Sun * light.RoomSun, Sky = Sky * light.RoomSky, Ground = Ground * light.RoomSky };

    public readonly ReadOnlySpan<Vector4> AsVectors() =>
        MemoryMarshal.Cast<SceneValues, Vector4>(MemoryMarshal.CreateReadOnlySpan(in this, 1));
}
