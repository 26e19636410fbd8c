using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// A corner of an effect's triangle as the graphics card gets it. It is turned towards the eye there, so one list serves every camera.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public struct SpriteCorner
{
    public const int Size = 40, ReachPlace = 12, MaskPlace = 28, ColourPlace = 36;

    public Vector3 Position;
    /// <summary>
    /// Where the corner lies from there: to the right, up and towards the eye. With a width in W, X to Z are instead the way that a ribbon
    /// takes.
    /// </summary>
    public Vector4 Reach;
    public Vector2 Mask;
    public byte Red, Green, Blue, Cover;
}
