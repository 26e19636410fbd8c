using Engine.Content;

namespace Engine.Rendering;

/// <summary>The light of a place. Colours are linear: the square of the usual 0..1 value.</summary>
public sealed class Lighting : Asset
{
    public Vector3 TowardsSun;
    public Vector3 Sun;
    public Vector3 Sky;
    public Vector3 Ground;
    /// <summary>Rooms get less sun and sky than figures, so that figures win.</summary>
    public float RoomSun = 1;
    public float RoomSky = 1;

    /// <summary>Light along the silhouettes, from behind.</summary>
    public Vector3 Edge;
    public Vector3 TowardsEdge = new(0.1f, 0.42f, 0.9f);

    public Vector3 Fog;
    /// <summary>Distances from the eye at which the fog begins, and at which it hides everything.</summary>
    public float FogFrom = 60;
    public float FogTo = 90;

    public Vector3 SkyTop;
    public Vector3 SkyMiddle;
    public Vector3 SkyBottom;
    /// <summary>Where the sky begins: 0 lower edge of the picture, 1 upper.</summary>
    public float Horizon;

    /// <summary>Colour of the outlines, and their width in a window 720 pixels high.</summary>
    public Vector3 Ink = new(0.02f, 0.012f, 0.05f);
    public float InkWidth = 1.5f;
    /// <summary>How dark the corners of the picture are.</summary>
    public float Vignette = 0.45f;
    public float Exposure = 1;

    /// <summary>Half the side of the square in which figures throw shadows, and its middle.</summary>
    public float ShadowReach = 8.5f;
    public Vector3 ShadowMiddle = new(0, 0, 0.5f);

    /// <summary>One to change while the game runs: showtime swaps the fog. Its directions have length 1.</summary>
    public Lighting Copy()
    {
        var copy = (Lighting)MemberwiseClone();
        copy.TowardsSun = Vector3.Normalize(TowardsSun);
        copy.TowardsEdge = Vector3.Normalize(TowardsEdge);
        return copy;
    }
}
