namespace Talvik.Common.Text;

/// <summary>How long a line has to stay that comes while the player is busy.</summary>
public static class ReadingTime
{
    /// <summary>Seconds after which a line that has just come up cannot have been taken in yet.</summary>
    public const float Glimpse = 0.6f;

    /// <summary>The share of a line's time after which its gist is clear.</summary>
    public const float Gist = 0.5f;

    /// <summary>Seconds that it takes to see that somebody speaks, and then to read a letter.</summary>
    private const float Noticing = 1, Letter = 0.06f;

    public static float Of(string line) => Noticing + Letter * line.Length;
}
