/*
 * Renders at a multiple of the wanted size and averages each block of samples down to one pixel.
 * The constructor builds the frame buffer with its colours and depths, the base class handles
 * drawing on it, and Read fetches the result into memory. Dispose frees what lies on the card.
 */
using Raylib_cs;

namespace Engine.Desktop.Drawing;

/// <summary>A frame buffer that is larger than the picture made of its means: the smoothest edges, for pictures in files.</summary>
internal sealed unsafe class PictureTarget : RenderTarget, IDisposable
{
    private readonly uint _frameBuffer, _colours;
    private readonly int _samples;

    /// <summary>
    /// The frame buffer is made first because the base constructor needs its id.
    /// </summary>
    public PictureTarget(int width, int height, int samples) : this(Rlgl.LoadFramebuffer(), width, height, samples)
    {
    }

    private PictureTarget(uint frameBuffer, int width, int height, int samples) : base(frameBuffer, samples)
    {
        (_frameBuffer, _samples, Width, Height) = (frameBuffer, samples, width, height);
        Rlgl.EnableFramebuffer(frameBuffer);
        _colours = Rlgl.LoadTexture(null, width * samples, height * samples, PixelFormat.UncompressedR8G8B8A8, 1);
        // True asks for a render buffer instead of a texture, so it must be attached as one below.
        uint depths = Rlgl.LoadTextureDepth(width * samples, height * samples, true);
        Rlgl.FramebufferAttach(frameBuffer, _colours, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(frameBuffer, depths, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        if (!Rlgl.FramebufferComplete(frameBuffer))
            throw new InvalidOperationException($"the graphics card gives no picture of {width * samples} x {height * samples}");
        Rlgl.DisableFramebuffer();
    }

    public Snapshot Read()
    {
        byte* large = (byte*)Rlgl.ReadTexturePixels(_colours, Width * _samples, Height * _samples, PixelFormat.UncompressedR8G8B8A8);
        byte[] pixels = new byte[Width * Height * 4];
        // Rows can run in parallel, since each pixel writes only its own four bytes.
        Parallel.For(0, Height, y =>
        {
            for (int x = 0; x < Width; x++) Average(large, x, y, pixels.AsSpan((y * Width + x) * 4, 4));
        });
        Raylib.MemFree(large);
        return new Snapshot(Width, Height, pixels);
    }

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(_frameBuffer); // takes the depths along
        Rlgl.UnloadTexture(_colours);
    }

    private void Average(byte* large, int x, int y, Span<byte> pixel)
    {
        long stride = Width * _samples * 4;
        // With 720 rows and 4 samples, y = 0 starts at large row 719 * 4 = 2876, in the topmost
        // block.
        byte* corner = large + (Height - 1 - y) * _samples * stride + x * _samples * 4; // the lowest row comes first
        int count = _samples * _samples;
        for (int c = 0; c < 3; c++)
        {
            // Starting at half the count rounds to the nearest: for 16 samples that add up to 24,
            // (24 + 8) / 16 gives 2, not 1.
            int sum = count / 2;
            for (int i = 0; i < count; i++) sum += corner[i / _samples * stride + i % _samples * 4 + c];
            pixel[c] = (byte)(sum / count);
        }
        // Passes may leave notes in the target's alpha, so it is not read as opacity.
        pixel[3] = 255;
    }
}
