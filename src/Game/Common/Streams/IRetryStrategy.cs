namespace Talvik.Common.Streams;

/// <summary>How long to rest before the next attempt.</summary>
public interface IRetryStrategy
{
    TimeSpan GetNextDelay();
}
