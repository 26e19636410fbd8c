using System.Runtime.InteropServices;
using Engine.Sound.Mixing;

namespace Engine.Desktop.Sound;

/// <summary>
/// Plays through the sound server of a Linux desktop. The window library could do so too, but it never gets away from a server that has
/// died, and so stays silent when the next one is there.
/// </summary>
internal static partial class SoundServer
{
    /// <summary>Milliseconds of sound that the server keeps: short enough for a blow, long enough for a busy machine.</summary>
    private const int Ahead = 100;

    private const int Playback = 1, Floats = 5, Channels = 2;
    private const string Library = "libpulse-simple.so.0";

    /// <summary>Returns only where no server runs. One that goes away later is waited for.</summary>
    public static void Play(FillSound fill)
    {
        if (!NativeLibrary.TryLoad(Library, out _)) return;
        float[] block = new float[Mixer.Rate / 100 * Channels];
        for (nint stream = Connect(); stream != 0; stream = Reconnect(stream))
        {
            do fill(block);
            while (Write(stream, block, block.Length * sizeof(float), out _) >= 0);
        }
    }

    private static nint Reconnect(nint stream)
    {
        Close(stream);
        while ((stream = Connect()) == 0) Thread.Sleep(1000);
        return stream;
    }

    private static nint Connect()
    {
        const int Second = Mixer.Rate * Channels * sizeof(float);
        var format = new Format(Floats, Mixer.Rate, Channels);
        var buffer = new Buffer(uint.MaxValue, Second / 1000 * Ahead, uint.MaxValue, uint.MaxValue, uint.MaxValue);
        return Open(null, "Talvik", Playback, null, "Game", format, 0, buffer, out _);
    }

    private readonly record struct Format(int Kind, int Rate, byte Channels);

    /// <summary>In bytes; the largest number leaves the choice to the server.</summary>
    private readonly record struct Buffer(uint Longest, uint Ahead, uint BeforeStart, uint LeastRequest, uint Recorded);

    [LibraryImport(Library, EntryPoint = "pa_simple_new", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string? server, string program, int direction, string? card, string stream, in Format format,
        nint channels, in Buffer buffer, out int error);

    [LibraryImport(Library, EntryPoint = "pa_simple_write")]
    private static partial int Write(nint stream, float[] samples, nint bytes, out int error);

    [LibraryImport(Library, EntryPoint = "pa_simple_free")]
    private static partial void Close(nint stream);
}
