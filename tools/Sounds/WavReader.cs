using System.Runtime.InteropServices;

namespace Sounds;

/// <summary>Reads WAV files of 16 bits a sample, as the game writes them.</summary>
internal static class WavReader
{
    private const int HeaderSize = 44;

    /// <returns>The channels in turn.</returns>
    public static short[] Read(string file) => MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(file).AsSpan(HeaderSize)).ToArray();
}
