using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop.Drawing;

/// <summary>The scene as the sun sees it, in depths only.</summary>
internal sealed class ShadowMap
{
    /// <summary>Pixels along a side.</summary>
    public const int Size = 1024;

    /// <summary>The texture slot from which the shaders read it.</summary>
    public const int Slot = 1;

    private readonly uint _frameBuffer, _depths;

    public ShadowMap()
    {
        _frameBuffer = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(_frameBuffer);
        _depths = Rlgl.LoadTextureDepth(Size, Size, false);
        Rlgl.FramebufferAttach(_frameBuffer, _depths, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        if (!Rlgl.FramebufferComplete(_frameBuffer)) throw new InvalidOperationException("the graphics card gives no shadow map");
        Rlgl.DisableFramebuffer();
    }

    /// <summary>From the sun, moved in whole pixels so that the borders of shadows stand still.</summary>
    public static Matrix4x4 View(Lighting light)
    {
        const float Distance = 20, Near = 1, Far = 45;
        var forward = -light.TowardsSun;
        var right = Vector3.Normalize(Vector3.Cross(MathF.Abs(forward.Y) > 0.98f ? Vector3.UnitZ : Vector3.UnitY, forward));
        var view = CameraView.LookAlong(light.ShadowMiddle - forward * Distance, right, Vector3.Cross(forward, right), forward);
        float pixel = 2 * light.ShadowReach / Size, scale = 1 / light.ShadowReach;
        view.M41 = MathF.Round(view.M41 / pixel) * pixel;
        view.M42 = MathF.Round(view.M42 / pixel) * pixel;
        return view * new Matrix4x4(scale, 0, 0, 0, 0, scale, 0, 0, 0, 0, -2 / (Far - Near), 0, 0, 0, -(Far + Near) / (Far - Near), 1);
    }

    public void Begin()
    {
        Rlgl.EnableFramebuffer(_frameBuffer);
        Rlgl.Viewport(0, 0, Size, Size);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Hands the map to the shaders that follow.</summary>
    public void Show()
    {
        Rlgl.ActiveTextureSlot(Slot);
        Rlgl.EnableTexture(_depths);
        Rlgl.ActiveTextureSlot(0);
    }
}
