namespace Engine.Figures;

/// <summary>A point of light. Rooms have theirs baked in; figures are lit by the nearest few.</summary>
/// <param name="Flicker">0 for a steady lamp, about 0.1 for a flame.</param>
public readonly record struct Lamp(Vector3 At, Vector3 Colour, float Radius, float Flicker = 0);
