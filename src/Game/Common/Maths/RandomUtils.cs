namespace Talvik.Common.Maths;

public static class RandomUtils
{
    /// <summary>Scatters numbers so that neighbours have nothing in common. The same number always gives the same noise.</summary>
    public static uint Noise(uint n)
    {
        n += 0x6D2B79F5;
        uint t = (n ^ (n >> 15)) * (n | 1);
        return t ^ (t + (t ^ (t >> 7)) * (t | 61));
    }
}
