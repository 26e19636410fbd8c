namespace Engine.Sound.Recipes;

/// <summary>Plays a layer several times, in a row or strewn over a span.</summary>
public sealed record Repeat
{
    public static readonly Repeat Once = new() { Times = 1 };

    public int Times { get; init; } = 2;
    /// <summary>Seconds between two starts.</summary>
    public float Every { get; init; } = 0.1f;
    /// <summary>Each pause is the one before times this.</summary>
    public float Pace { get; init; } = 1;
    /// <summary>Instead of a row: start times strewn over this many seconds.</summary>
    public float Over { get; init; }
    /// <summary>Decibels and semitones added with each time.</summary>
    public float Level { get; init; }
    public float Shift { get; init; }
    /// <summary>Random semitones, and random place between left and right.</summary>
    public float Loose { get; init; }
    public float Wide { get; init; }

    /// <summary>Seconds from the first start to the last, at most.</summary>
    public double Span => Over > 0 ? Over : Enumerable.Range(0, Times - 1).Sum(i => Every * Math.Pow(Pace, i));
}
