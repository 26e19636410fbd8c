namespace Engine.Rendering;

/// <summary>A point that a ribbon runs through; its width lies to both sides.</summary>
public readonly record struct RibbonPoint(Vector3 At, float Width = 1, float Strength = 1);
