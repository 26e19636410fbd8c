namespace Engine.Figures;

/// <param name="Parent">Its number in the figure, always below the bone's own; -1 for the root.</param>
/// <param name="Rest">Place in the figure when nothing moves.</param>
public sealed record Bone(string Name, int Parent, Vector3 Rest)
{
    /// <summary>handL for handR and back; a bone without another side is its own.</summary>
    public static string OtherSide(string name) => name[^1] switch { 'L' => name[..^1] + 'R', 'R' => name[..^1] + 'L', _ => name };
}
