namespace Engine.Sound.Music;

/// <summary>A chord and the sixteenths of its section that it covers.</summary>
public sealed record ChordSpan(double Start, double Length, Chord Chord)
{
    public double End => Start + Length;
}
