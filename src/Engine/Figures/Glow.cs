using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine.Figures;

/// <summary>A sprite of light that hangs on a bone.</summary>
/// <param name="At">Place in the resting figure.</param>
[StructLayout(LayoutKind.Sequential, Pack = 1)] // kept files hold its bytes, and padding would be chance
public readonly record struct Glow(Vector3 At, Vector3 Colour, float Radius, int Bone, SpriteMask Mask, float Strength);
