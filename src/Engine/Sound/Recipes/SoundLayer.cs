using Engine.Sound.Music;
using Engine.Sound.Synthesis.Generators;

namespace Engine.Sound.Recipes;

/// <summary>One sounding thing of a recipe or instrument: a generator with its filters, or an instrument that plays notes.</summary>
public sealed record SoundLayer
{
    /// <summary>What makes the raw sound: saw, fm, pink, pluck, wood, voice ...</summary>
    public IGenerator Sound { get; init; } = GeneratorNames.Get("sine");
    /// <summary>Instead of a generator: an instrument.</summary>
    public string? Play { get; init; }
    /// <summary>What that instrument plays, a <see cref="Step"/> apart.</summary>
    public Tune Notes { get; init; } = Tune.Read("C4");
    public float Step { get; init; } = 0.1f;
    /// <summary>Seconds that an instrument holds each of those notes.</summary>
    public float Hold { get; init; } = 0.15f;

    /// <summary>Seconds from the start of the sound.</summary>
    public float At { get; init; }
    /// <summary>Decibels.</summary>
    public float Level { get; init; }
    /// <summary>From left (-1) to right (1).</summary>
    public float Pan { get; init; }
    /// <summary>Rendered twice, differently, that far to the left and to the right.</summary>
    public float Wide { get; init; }
    public Repeat? Repeat { get; init; }

    /// <summary>Its own pitch in hertz; 0 takes that of the note played.</summary>
    public Hertz Pitch { get; init; }
    /// <summary>Semitones.</summary>
    public float Shift { get; init; }
    /// <summary>Semitones over time.</summary>
    public Contour? Bend { get; init; }
    public Vibrato? Vibrato { get; init; }
    /// <summary>Unsteadiness in semitones.</summary>
    public float Jitter { get; init; }

    /// <summary>Without one a struck or plucked thing rings out.</summary>
    public Envelope? Env { get; init; }
    public Tremolo? Tremolo { get; init; }
    public Swell? Swell { get; init; }
    public Filter[] Filters { get; init; } = [];
    /// <summary>Saturation: decibels into it.</summary>
    public float Drive { get; init; }

    /// <summary>Waves that play together, strewn over <see cref="Spread"/> cents.</summary>
    public int Voices { get; init; } = 1;
    public float Spread { get; init; } = 12;
    /// <summary>Share of a pulse that is high.</summary>
    public float Width { get; init; } = 0.5f;

    /// <summary>For an FM pair: the modulator's frequency ratio, its strength, and the feedback.</summary>
    public float Ratio { get; init; } = 1;
    public Contour? Index { get; init; }
    public float Feedback { get; init; }

    /// <summary>Clicks a second of a crackle.</summary>
    public Contour? Rate { get; init; }

    /// <summary>Seconds that a struck or plucked thing rings; 0 leaves it to the material.</summary>
    public float Ring { get; init; }
    /// <summary>How hard the stick or finger is, 0 to 1.</summary>
    public float Hard { get; init; } = 0.5f;
    /// <summary>Where the string is plucked, as a share of its length.</summary>
    public float Pick { get; init; } = 0.2f;

    /// <summary>For a voice: its vowels, the size of its head (1 is grown up), and its breath.</summary>
    public string Vowels { get; init; } = "a";
    public float Size { get; init; } = 1;
    public float Breath { get; init; } = 0.05f;

    /// <summary>Seconds of a note held for <paramref name="held"/>.</summary>
    public double Length(double held) => Env?.Length(held) ?? Sound.Ring(this) * 1.05 + 0.02;
}
