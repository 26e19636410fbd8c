using System.Globalization;
using Engine.Content;

namespace Quarvel.Build;

/// <summary>When a program of the studio was built.</summary>
public class BuildInfo : Asset
{
    /// <summary>Whole seconds since 1970.</summary>
    [Authored] private long _timestamp;

    /// <summary>The build's time in UTC, whatever kind of time is assigned.</summary>
    public DateTime Timestamp
    {
        get => DateTimeOffset.FromUnixTimeSeconds(_timestamp).UtcDateTime;
        set => _timestamp = new DateTimeOffset(value.ToUniversalTime()).ToUnixTimeSeconds();
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"Timestamp: {_timestamp} ({Timestamp:G} UTC)");
}
