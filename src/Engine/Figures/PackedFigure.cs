namespace Engine.Figures;

/// <summary>A figure ready for the graphics card: the renderer only uploads its arrays.</summary>
public sealed record PackedFigure(string Name, bool IsRoom, PackedPiece[] Pieces, Bone[] Bones, Lamp[] Lamps, Glow[] Glows)
{
    /// <summary>What the recipe tells the game: the place of a chest, the recipe of a door ...</summary>
    public required IReadOnlyDictionary<string, string> Info { get; init; }
    /// <summary>The box around the resting figure.</summary>
    public required Vector3 Low { get; init; }
    public required Vector3 High { get; init; }

    /// <summary>-1 if there is none.</summary>
    public int FindBone(string name)
    {
        for (int i = 0; i < Bones.Length; i++)
            if (Bones[i].Name == name) return i;
        return -1;
    }
}
