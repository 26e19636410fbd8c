namespace Engine.Sound.Recipes;

/// <summary>A frequency, written as a number (440) or as a note ("A4").</summary>
public readonly record struct Hertz(double Value);
