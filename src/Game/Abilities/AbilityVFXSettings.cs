using Engine.Content;
using Engine.Values;

namespace Talvik.Abilities;

/// <summary>How a showtime looks.</summary>
public sealed class AbilityVFXSettings
{
    [Authored] private string _id = "";

    /// <summary>Fighters in a showtime are drawn with the highlight material.</summary>
    public bool CharacterHighlight;

    /// <summary>Replaces the scene's fog during a showtime.</summary>
    public bool UseFog;
    public AbilityFogSettings FogSettings = new();

    public string ID => _id;
}

/// <summary>Fog settings of a scene.</summary>
public sealed class AbilityFogSettings
{
    public bool Enabled;
    public Colour Color;
    public FogMode Mode;

    /// <summary>Distances from the camera at which the fog begins, and at which it hides everything.</summary>
    public float Start;
    public float End;
}

/// <summary>How the fog thickens with distance.</summary>
public enum FogMode
{
    Linear = 1,
}
