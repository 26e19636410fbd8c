namespace Engine.Animation;

/// <param name="Length">In seconds; 0 if there is no clip.</param>
public readonly record struct ClipTiming(float Length, bool Loops);
