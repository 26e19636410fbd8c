namespace Engine.Figures;

/// <summary>What a recipe builds: one mesh with bones, lamps and glowing sprites. Rooms and props are figures with one bone.</summary>
public sealed class Figure(string name)
{
    public string Name { get; } = name;
    public List<Vertex> Vertices { get; } = [];
    /// <summary>Three numbers of vertices for every triangle.</summary>
    public List<int> Corners { get; } = [];
    public List<Bone> Bones { get; } = [new Bone("root", -1, Vector3.Zero)];
    public List<Lamp> Lamps { get; } = [];
    public List<Glow> Glows { get; } = [];
    /// <summary>
    /// What the recipe tells the game and not the picture, as it stands there: the place of a chest, the recipe of a door ...
    /// </summary>
    public Dictionary<string, string> Info { get; } = [];
    public int Triangles => Corners.Count / 3;

    public int FindBone(string name) => Bones.FindIndex(b => b.Name == name);
}
