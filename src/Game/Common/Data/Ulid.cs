/*
 * Packs an id into one 128-bit number with the time in the high bits, so that comparing the
 * numbers sorts by time first and by randomness within a millisecond. New ids come from a
 * generator whose last time and randomness are shared by all callers and guarded by a lock. Bytes
 * and text are both written from the most significant end, and reading reverses this, so that a
 * value survives the round trip in either form.
 */
using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Talvik.Common.Data;

/// <summary>
/// An id that nobody else makes, and that sorts by the time at which it was made: 48 bits of milliseconds, then 80 of chance.
/// </summary>
public readonly struct Ulid : IEquatable<Ulid>, IComparable<Ulid>, IComparable
{
    private const int TextLength = 26, RandomnessLength = 10, DataLength = 16;
    private const string CrockfordsBase32 = "0123456789ABCDEFGHJKMNPQRSTVWXYZ";

    /// <summary>
    /// Eighty one-bits: both the largest randomness and the mask that keeps a sum within its 80
    /// bits.
    /// </summary>
    private static readonly UInt128 HighestRandomness = (UInt128.One << 80) - 1;
    private static readonly Lock NewIds = new();
    /// <summary>
    /// Read and written only while the lock is held, together with the randomness, since the two
    /// describe the same last id.
    /// </summary>
    private static long _lastUsedTimestamp;
    private static UInt128 _lastUsedRandomness;

    private readonly UInt128 _bits;

    /// <param name="timestamp">Milliseconds since 1970, of which the low 48 bits count.</param>
    public Ulid(long timestamp, ReadOnlySpan<byte> randomness)
        : this(timestamp, ReadNumber(randomness, RandomnessLength, nameof(randomness)))
    {
    }

    public Ulid(ReadOnlySpan<byte> timestamp, ReadOnlySpan<byte> randomness) : this(new UlidTimestampHelper(timestamp), randomness)
    {
    }

    public Ulid(UlidTimestampHelper timestamp, ReadOnlySpan<byte> randomness) : this(timestamp.Milliseconds, randomness)
    {
    }

    /// <param name="data">The timestamp, then the randomness.</param>
    public Ulid(ReadOnlySpan<byte> data) => _bits = ReadNumber(data, DataLength, nameof(data));

    /// <summary>
    /// The shift pushes out whatever the timestamp has above its low 48 bits. The randomness must
    /// fit into 80 bits, or the OR would alter the time.
    /// </summary>
    private Ulid(long timestamp, UInt128 randomness) => _bits = ((UInt128)(ulong)timestamp << 80) | randomness;

    private Ulid(UInt128 bits) => _bits = bits;

    /// <summary>Milliseconds since 1970.</summary>
    public long TimeStamp => (long)(_bits >> 80);

    /// <summary>A new id. Ids made within one millisecond sort in the order of their making.</summary>
    public static Ulid NewUlid()
    {
        lock (NewIds)
        {
            long now = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
            // A second id in the same millisecond is the last one plus 1, not a new draw, which is
            // what puts it after its predecessor. The mask stops a carry out of the 80 bits from
            // reaching the timestamp.
            if (now == _lastUsedTimestamp) _lastUsedRandomness = (_lastUsedRandomness + 1) & HighestRandomness;
            else
            {
                Span<byte> randomness = stackalloc byte[RandomnessLength];
                RandomNumberGenerator.Fill(randomness);
                (_lastUsedTimestamp, _lastUsedRandomness) = (now, ReadNumber(randomness, RandomnessLength, ""));
            }
            return new Ulid(now, _lastUsedRandomness);
        }
    }

    public static bool TryParse(string? input, out Ulid ulid) => TryParseSpan(input, out ulid);

    /// <summary>Small letters count as capitals. Two bits of the first character have no place in the id.</summary>
    public static bool TryParseSpan(ReadOnlySpan<char> input, out Ulid ulid)
    {
        ulid = default;
        if (input.Length != TextLength) return false;
        var bits = UInt128.Zero;
        foreach (char letter in input)
        {
            // I, L, O and U are not in the alphabet, so one of them makes the whole text fail, as
            // does any other foreign character.
            int digit = CrockfordsBase32.IndexOf(char.ToUpperInvariant(letter));
            if (digit < 0) return false;
            // 26 letters of five bits make 130, so the top two of the first letter are shifted
            // out: a leading Z (11111) gives the same id as a leading 7 (00111).
            bits = (bits << 5) | (uint)digit;
        }
        ulid = new Ulid(bits);
        return true;
    }

    public override string ToString() => string.Create(TextLength, _bits, static (text, bits) =>
    {
        // Fills from the end, five bits at a time. After 25 letters three bits are left, so the
        // first letter is between 0 and 7.
        for (int i = text.Length - 1; i >= 0; i--, bits >>= 5) text[i] = CrockfordsBase32[(int)(bits & 31)];
    });

    public byte[] ToByteArray()
    {
        byte[] data = new byte[DataLength];
        TryWriteBytes(data);
        return data;
    }

    /// <summary>
    /// Needs room for 16 bytes and returns false if there is less; bytes beyond those are left
    /// alone.
    /// </summary>
    public bool TryWriteBytes(Span<byte> destination) => BinaryPrimitives.TryWriteUInt128BigEndian(destination, _bits);

    public bool Equals(Ulid other) => _bits == other._bits;
    public override bool Equals(object? obj) => obj is Ulid other && Equals(other);
    public int CompareTo(Ulid other) => _bits.CompareTo(other._bits);

    /// <summary>
    /// Null is not an id either, so it throws instead of sorting first.
    /// </summary>
    public int CompareTo(object? obj) => obj is Ulid other
        ? CompareTo(other)
        : throw new ArgumentException($"Expected type {typeof(Ulid).FullName}, received {obj?.GetType().FullName}", nameof(obj));

    public override int GetHashCode()
    {
        int hash = -597700488;
        // Takes in all 16 bytes from the highest down, so equal ids get equal hashes; overflow is
        // meant to wrap.
        for (int shift = 120; shift >= 0; shift -= 8) hash = unchecked(hash * -1521134295 + (byte)(_bits >> shift));
        return hash;
    }

    public static explicit operator byte[](Ulid ulid) => ulid.ToByteArray();
    public static bool operator ==(Ulid a, Ulid b) => a.Equals(b);
    public static bool operator !=(Ulid a, Ulid b) => !a.Equals(b);

    internal static UInt128 ReadNumber(ReadOnlySpan<byte> bytes, int length, string name)
    {
        // The length must match exactly: longer input is refused, not cut.
        if (bytes.Length != length) throw new ArgumentException($"Expected a length of {length}, received {bytes.Length}", name);
        var number = UInt128.Zero;
        // The first byte ends up highest: 1 then 2 gives 1 * 256 + 2 = 258.
        foreach (byte part in bytes) number = (number << 8) | part;
        return number;
    }
}
