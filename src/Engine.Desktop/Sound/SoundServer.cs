using System.Runtime.InteropServices;
using Engine.Sound.Mixing;

namespace Engine.Desktop.Sound;

/// <summary>
/// Plays through the sound server of a Linux desktop. The window library could do so too, but keeps so little ahead that a busy machine
/// makes gaps, and falls silent for good when the server is started anew.
/// </summary>
internal static unsafe partial class SoundServer
{
    private const int Channels = 2, BlockFrames = Mixer.Rate / 100;

    /// <summary>Milliseconds of sound that the server keeps: short enough for a blow, long enough for a busy machine.</summary>
    private const int Ahead = 80;

    private const int Playback = 1, Floats = 5;
    private const string Library = "libpulse-simple.so.0";

    /// <summary>Begins to play on a thread of its own.</summary>
    /// <returns>False where no server runs.</returns>
    public static bool Start(FillSound fill)
    {
        if (!NativeLibrary.TryLoad(Library, out _) || Connect() is not (not 0 and var stream)) return false;
        new Thread(() => Play(fill, stream)) { IsBackground = true, Name = "Sound" }.Start();
        return true;
    }

    private static void Play(FillSound fill, nint stream)
    {
        float[] block = new float[BlockFrames * Channels];
        while (true)
        {
            fill(block);
            if (Write(stream, block, block.Length * sizeof(float), out _) >= 0) continue;
            Close(stream);
            while ((stream = Connect()) == 0) Thread.Sleep(1000);
        }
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
