namespace Engine.Loop;

/// <summary>The two times of the game: scaled game time, which stands still at scale 0, and real time, which goes on.</summary>
/// <param name="start">
/// A made-up date at which the game starts, from which the date follows the frames. Without one it is the device's.
/// </param>
public sealed class Clock(DateTime? start)
{
    /// <summary>After a hitch the game goes on from where it was instead of jumping ahead.</summary>
    public const float LongestStep = 0.1f;

    private float _scale = 1;

    /// <summary>How fast game time runs: 0 stands still, 2 is twice as fast.</summary>
    public float Scale
    {
        get => _scale;
        set => _scale = Math.Max(0, value);
    }

    /// <summary>Seconds of the present frame.</summary>
    public float Delta { get; private set; }
    public float RealDelta { get; private set; }

    /// <summary>Seconds since the start.</summary>
    public double Seconds { get; private set; }
    public double RealSeconds { get; private set; }

    public long Frame { get; private set; }

    /// <summary>The date outside, which deadlines compare with.</summary>
    public DateTime UtcNow => start?.AddSeconds(RealSeconds) ?? DateTime.UtcNow;

    internal void Advance(float realSeconds)
    {
        Frame++;
        RealDelta = realSeconds;
        Delta = Math.Min(realSeconds, LongestStep) * _scale;
        RealSeconds += RealDelta;
        Seconds += Delta;
    }
}
