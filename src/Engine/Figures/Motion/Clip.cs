namespace Engine.Figures.Motion;

/// <summary>Poses on a time line. A looping clip goes from the last one back to the first.</summary>
/// <param name="Hold">How firmly the hands keep the figure's own prop meanwhile: 0 not at all, 1 like standing still.</param>
public sealed record Clip(string Name, ClipKey[] Keys, float Length, bool Loops, float Hold)
{
    /// <summary>Tells what happens after the one time and up to the other.</summary>
    public void Tell(double after, double until, Action<string> happened)
    {
        double round = Loops ? Math.Max(0, Math.Floor(after / Length)) * Length : 0;
        do
        {
            foreach (var key in Keys)
                if (key.Event != null && round + key.Time > after && round + key.Time <= until) happened(key.Event);
            round += Length;
        }
        while (Loops && round <= until);
    }
}

/// <param name="Event">Told to the game when the time is reached: swing, hit, release, step, thud.</param>
public sealed record ClipKey(float Time, Pose Pose, Easing Easing, string? Event);
