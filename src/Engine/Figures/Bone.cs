namespace Engine.Figures;

/// <param name="Parent">Its number in the figure, always below the bone's own; -1 for the root.</param>
/// <param name="Rest">Place in the figure when nothing moves.</param>
public sealed record Bone(string Name, int Parent, Vector3 Rest);
