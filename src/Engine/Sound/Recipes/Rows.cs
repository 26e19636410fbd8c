namespace Engine.Sound.Recipes;

/// <summary>Marks a type that recipes write as a row of numbers in the order of its constructor: [0.6, 0.12].</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class RowAttribute : Attribute;

/// <summary>From one value to another; a single number stands for both.</summary>
[Row]
public readonly record struct FromTo(float From, float To)
{
    public FromTo(float both) : this(both, both) { }
}

/// <param name="Rate">Times a second.</param>
/// <param name="Delay">Seconds before it begins.</param>
[Row]
public sealed record Vibrato(float Rate, float Semitones, float Delay = 0);

/// <param name="Rate">Times a second.</param>
/// <param name="Depth">0 to 1</param>
[Row]
public sealed record Tremolo(float Rate, float Depth);

/// <summary>Slow random change of loudness, <paramref name="Rate"/> times a second.</summary>
[Row]
public sealed record Swell(float Rate, float Decibels);

/// <summary>Slow wandering of a filter, <paramref name="Rate"/> times a second.</summary>
[Row]
public sealed record Drift(float Rate, float Octaves);

/// <summary>How much each layer differs at random from take to take.</summary>
[Row]
public sealed record Variation(float Semitones, float Decibels, float Seconds);

/// <summary>How far a player is from a machine: random delay, and random share of strength.</summary>
[Row]
public sealed record Looseness(float Seconds, float Strength);

/// <param name="Seconds">How long a sound rings on in the room.</param>
/// <param name="Share">How much of that is heard, from 0 to 1.</param>
[Row]
public sealed record Room(float Seconds, float Share);
