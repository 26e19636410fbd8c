namespace Talvik.Common.Data;

/// <summary>The 48 bits of a <see cref="Ulid"/> that tell its time, in milliseconds since 1970.</summary>
public readonly struct UlidTimestampHelper(long milliseconds)
{
    public const int Length = 6;

    /// <param name="timestamp">Six bytes, the most significant first.</param>
    public UlidTimestampHelper(ReadOnlySpan<byte> timestamp) : this((long)Ulid.ReadNumber(timestamp, Length, nameof(timestamp)))
    {
    }

    public long Milliseconds { get; } = milliseconds & 0xFFFF_FFFF_FFFF;

    /// <summary>One of the six bytes, the most significant first.</summary>
    public byte this[int index] => (byte)(Milliseconds >> 8 * (Length - 1 - index));
}
