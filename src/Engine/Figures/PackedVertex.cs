using System.Runtime.InteropServices;

namespace Engine.Figures;

/// <summary>A vertex as the graphics card gets it, in 40 bytes. The renderer describes this layout to its shaders.</summary>
/// <remarks>
/// Six fields of four values each: place and share of the second bone (floats); normal and gloss (normalised shorts);
/// colour and glow (normalised bytes); openness, half the outline weight, sway, baked sun (normalised bytes);
/// two bones (plain bytes); lamp light as the square root of a ninth (normalised bytes).
/// </remarks>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public readonly struct PackedVertex
{
    public const int Size = 40, SurfacePlace = 0, NormalPlace = 16, ColourPlace = 24, LightPlace = 28, BonesPlace = 32, LampsPlace = 36;

    private readonly float _x, _y, _z, _share;
    private readonly short _normalX, _normalY, _normalZ, _gloss;
    private readonly byte _red, _green, _blue, _glow;
    private readonly byte _openness, _outline, _sway, _sun;
    private readonly byte _bone, _secondBone, _unused1, _unused2;
    private readonly byte _lampRed, _lampGreen, _lampBlue, _unused3;

    public PackedVertex(in Vertex v)
    {
        (_x, _y, _z, _share) = (v.Position.X, v.Position.Y, v.Position.Z, v.Share);
        (_normalX, _normalY, _normalZ, _gloss) = (Short(v.Normal.X), Short(v.Normal.Y), Short(v.Normal.Z), Short(v.Gloss));
        (_red, _green, _blue, _glow) = (Byte(v.Colour.X), Byte(v.Colour.Y), Byte(v.Colour.Z), Byte(v.Glow));
        (_openness, _outline, _sway, _sun) = (Byte(v.Openness), Byte(v.Outline / 2), Byte(v.Sway), Byte(v.Sun));
        (_bone, _secondBone) = ((byte)v.Bone, (byte)v.SecondBone);
        (_lampRed, _lampGreen, _lampBlue) = (Light(v.LampLight.X), Light(v.LampLight.Y), Light(v.LampLight.Z));
    }

    public Vector3 Position => new(_x, _y, _z);

    private static byte Byte(float value) => (byte)Math.Clamp((int)MathF.Round(value * 255), 0, 255);

    private static short Short(float value) => (short)Math.Clamp((int)MathF.Round(value * 32767), -32767, 32767);

    /// <summary>Up to 9 times white, with the finer steps in the dark.</summary>
    private static byte Light(float value) => Byte(MathF.Sqrt(value) / 3);
}
