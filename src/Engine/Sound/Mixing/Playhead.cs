namespace Engine.Sound.Mixing;

/// <summary>The place in a clip that is heard next, and how loud the last sample before it was.</summary>
internal struct Playhead
{
    public AudioClip? Clip;
    /// <summary>The position in the clip, in samples; fractional when the pitch is changed.</summary>
    public double Place;
    public float Left, Right;

    /// <summary>Moves on by a stretch of the clip, and into what follows when the clip ends. Nothing left to play empties it.</summary>
    /// <param name="next">Follows to the sample; none remains when it has begun.</param>
    public void Move(double samples, bool loop, ref AudioClip? next)
    {
        Place += samples;
        while (Clip != null && Place >= LengthOf(Clip))
        {
            if (next == null && !loop)
            {
                Clip = null;
                return;
            }
            Place -= LengthOf(Clip);
            if (next == null) continue;
            Clip = next;
            next = null;
        }
    }

    private static int LengthOf(AudioClip clip) => Math.Max(1, clip.Samples?.Length ?? (int)(clip.Seconds * Mixer.Rate));
}
