namespace Engine.Figures;

/// <summary>A sprite of light that hangs on a bone.</summary>
/// <param name="At">Place in the resting figure.</param>
/// <param name="Mask">Name of the grey picture that gives its form.</param>
public sealed record Glow(Vector3 At, Vector3 Colour, float Radius, int Bone, string Mask, float Strength);
