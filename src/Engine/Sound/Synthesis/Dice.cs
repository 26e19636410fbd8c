namespace Engine.Sound.Synthesis;

/// <summary>A small random source that gives the same row of numbers for the same seed on every machine.</summary>
public sealed class Dice(uint seed)
{
    private uint _state = seed * 2654435769u + 0x9E3779B9u | 1u;

    /// <summary>A seed made of a name and a number, equal in every run.</summary>
    public static uint Seed(string name, int number)
    {
        uint hash = 2166136261u;
        foreach (char letter in name) hash = (hash ^ letter) * 16777619u;
        return (hash ^ (uint)number) * 16777619u;
    }

    /// <summary>A random number from 0 to 1.</summary>
    public float Unit() => (Next() >> 8) * (1f / 16777216f);

    /// <summary>A random number from -1 to 1.</summary>
    public float Both() => Unit() * 2f - 1f;

    private uint Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return _state;
    }
}
