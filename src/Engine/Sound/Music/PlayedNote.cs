namespace Engine.Sound.Music;

/// <summary>A note of a part. Start and length in sixteenths, strength from 0 to 1.</summary>
public readonly record struct PlayedNote(double Start, double Length, int Pitch, float Strength);
