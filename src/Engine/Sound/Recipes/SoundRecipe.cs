using Engine.Sound.Synthesis.Effects;

namespace Engine.Sound.Recipes;

/// <summary>A sound effect: its layers, and how the game plays it.</summary>
public sealed record SoundRecipe
{
    /// <summary>The moment that the sound belongs to.</summary>
    public string When { get; init; } = "";
    /// <summary>The mixer's group that it plays in.</summary>
    public string Group { get; init; } = "fight";
    /// <summary>0 is kept longest when too many sounds play; without it the group's counts.</summary>
    public int? Priority { get; init; }
    /// <summary>Alternatives to render; the game draws one each time, at a volume and pitch within the ranges.</summary>
    public int Takes { get; init; } = 1;
    public FromTo Volume { get; init; } = new(1, 1);
    public FromTo Pitch { get; init; } = new(1, 1);
    /// <summary>Placed in the room by the game, therefore one channel.</summary>
    public bool? Placed { get; init; }
    /// <summary>Seconds after which the sound starts again; 0 plays once.</summary>
    public float Loop { get; init; }
    /// <summary>Loudness in LUFS.</summary>
    public float Loudness { get; init; } = -17;
    /// <summary>Decibels between the loudest take, which is the first, and the softest, which is also duller and shorter.</summary>
    public float Range { get; init; }

    /// <summary>Decibels by which the music steps back while this is heard.</summary>
    public float Ducks { get; init; }
    /// <summary>Place in the order in which a new player hears the sounds: 1 is rendered first, those without a place last.</summary>
    public int? Early { get; init; }

    public SoundLayer[] Layers { get; init; } = [];
    public Variation Vary { get; init; } = new(0.05f, 0.8f, 0.001f);
    public Chorus? Chorus { get; init; }
    public Echo? Echo { get; init; }
    public Room? Room { get; init; }

    /// <summary>How softly a take is struck, from 0 for the first to 1 for the last.</summary>
    public float SoftnessOf(int take) => Range > 0 && Takes > 1 ? (float)take / (Takes - 1) : 0;

    /// <summary>Loudness of a take. Heard in turn they are together as loud as the recipe says.</summary>
    public float LoudnessOf(int take) => Loudness + Range * (0.4f - SoftnessOf(take));

    public bool IsPlaced => Placed ?? Group is "fight" or "steps" or "voices";
}
