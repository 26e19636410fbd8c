namespace Engine.Figures.Motion;

/// <summary>Poses on a time line. A looping clip goes from the last one back to the first.</summary>
/// <param name="Hold">How firmly the hands keep the figure's own prop meanwhile: 0 not at all, 1 like standing still.</param>
public sealed record Clip(string Name, ClipKey[] Keys, float Length, bool Loops, float Hold);

/// <param name="Event">Told to the game when the time is reached: swing, hit, release, step, thud.</param>
public sealed record ClipKey(float Time, Pose Pose, Easing Easing, string? Event);
