namespace Engine.Figures;

/// <summary>One corner of a figure's surface: what was modelled, and the light that was baked into it.</summary>
public struct Vertex
{
    public Vector3 Position, Normal, Colour;
    /// <summary>Two bones move a vertex; Share is the weight of the second.</summary>
    public int Bone, SecondBone;
    public float Share;
    public float Gloss, Glow, Outline, Sway;
    /// <summary>Baked: how much of the sky it sees, and whether the sun reaches it.</summary>
    public float Openness, Sun;
    /// <summary>Baked: the light of the lamps that stand in the room.</summary>
    public Vector3 LampLight;
    /// <summary>True where baked sun shadows would only disturb, as on backdrops.</summary>
    public bool AlwaysSunny;
    /// <summary>The solid it belongs to, and half that solid's diagonal: small parts go without outline and shadow.</summary>
    public int Part;
    public float PartSize;
}
