using Engine.Figures;

namespace Engine.Rendering;

/// <summary>Everything that can be seen in one place. Several cameras may look at it.</summary>
public sealed class Stage(Lighting light)
{
    public Lighting Light { get; set; } = light;

    /// <summary>The fog that is drawn now, which follows the lighting's fog softly.</summary>
    public Fog Fog => ShownFog ?? Fog.Of(Light);
    internal Fog? ShownFog { get; set; }

    /// <summary>Seconds, for what moves by itself: flames, leaves, glows.</summary>
    public float Time { get; set; }

    public List<VisibleFigure> Figures { get; } = [];

    /// <summary>Lamps for figures; rooms have theirs baked in. The first ones count.</summary>
    public List<Lamp> Lamps { get; } = [];

    /// <summary>Lamps of effects: they light figures and rooms; two at most.</summary>
    public List<Lamp> EffectLamps { get; } = [];

    public Sprites Sprites { get; } = new();

    /// <summary>Something covers it, so that its figures need no pose.</summary>
    public bool IsCovered { get; set; }

    /// <summary>Without a sky the picture stays clear behind the figures.</summary>
    public bool HasSky { get; set; } = true;
}
