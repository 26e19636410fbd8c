using System.Text.Json.Serialization;
using Engine.Sound.Music;

namespace Engine.Sound.Recipes;

/// <summary>A piece of music: players, sections of notes, and the order of the sections.</summary>
public sealed record Piece
{
    /// <summary>The moment that the piece belongs to.</summary>
    public string When { get; init; } = "";
    /// <summary>Place in the order in which a new player hears the sounds; without one the piece is rendered when its turn nears.</summary>
    public int? Early { get; init; }
    /// <summary>Decibels by which other music steps back meanwhile.</summary>
    public float Ducks { get; init; }
    public float Tempo { get; init; } = 100;
    public int Beats { get; init; } = 4;
    /// <summary>Every second eighth (or, with swingSixteenths, sixteenth) comes late by this share of itself.</summary>
    public float Swing { get; init; }
    public bool SwingSixteenths { get; init; }
    public float Loudness { get; init; } = -16;
    /// <summary>Seconds until the room is silent.</summary>
    public float Room { get; init; } = 1.6f;
    public Dictionary<string, ScorePart> Parts { get; init; } = [];
    public Dictionary<string, Section> Sections { get; init; } = [];
    /// <summary>Names of sections in the order in which they are played.</summary>
    public string Form { get; init; } = "";

    public double SecondsPerSixteenth => 15.0 / Tempo;

    /// <summary>Sixteenths that it lasts, told by its bars: to write out all its notes would take a while.</summary>
    public int Length => Form.Split(' ', StringSplitOptions.RemoveEmptyEntries).Sum(name => Beats * 4 * Sections[name].CountBars(Sections));

    /// <summary>All its notes, written out when first asked for.</summary>
    /// <exception cref="FormatException">Names every mistake in the piece.</exception>
    [JsonIgnore] public Score Score => field ??= new Score(this);
}
