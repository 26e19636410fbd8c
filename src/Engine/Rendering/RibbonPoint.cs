namespace Engine.Rendering;

/// <summary>A point that a ribbon runs through; its width lies to both sides.</summary>
public readonly record struct RibbonPoint(Vector3 At, float Width, float Strength = 1);
