using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Diagnostics;
using Engine.Sound.Mixing;
using Raylib_cs;

namespace Engine.Desktop.Sound;

/// <summary>Writes the next samples, left and right in turn. Runs on the sound card's own thread.</summary>
public delegate void FillSound(Span<float> samples);

/// <summary>Passes what the game mixes on to the sound card. Without one the game goes on silently.</summary>
public sealed unsafe class SoundOutput : IDisposable
{
    private const int Channels = 2;

    private const int BlockFrames = 1024; // 21 ms: short enough for a blow, long enough for a busy machine

    /// <summary>The library plays a stream that stands in the middle at this share of its loudness.</summary>
    private const float MiddleLoudness = 0.6875f;

    private static FillSound? _fill; // the library's callback carries nothing that could lead to an object
    private static bool _hasFailed;
    private static long _lastTaken;

    public SoundOutput(FillSound fill)
    {
        _fill = fill;
        new Thread(Play) { IsBackground = true, Name = "Sound" }.Start(); // a sound server that hangs would hold up the game
    }

    /// <summary>Somebody takes the sound out. That ends when the card is pulled out or the system's sound server dies.</summary>
    public bool IsHeard => Stopwatch.GetElapsedTime(Volatile.Read(ref _lastTaken)).TotalSeconds < 1;

    /// <summary>Asking Linux's sound library in vain would fill the screen with its complaints.</summary>
    private static bool HasCard => !OperatingSystem.IsLinux()
        || Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*").Any();

    /// <summary>
    /// Falls silent. The sound card is left to the end of the program: closing it waits for ever when the system's sound server is gone.
    /// </summary>
    public void Dispose() => _fill = null;

    private static void Play()
    {
        SoundServer.Play(Fill);
        if (!HasCard || !OpenCard()) Log.Info("This machine has no sound card. The game goes on silently.");
    }

    private static bool OpenCard()
    {
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return false;
        Raylib.SetAudioStreamBufferSizeDefault(BlockFrames);
        var stream = Raylib.LoadAudioStream(Mixer.Rate, 32, Channels);
        Raylib.SetAudioStreamVolume(stream, 1 / MiddleLoudness);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames) => Fill(new Span<float>(buffer, (int)frames * Channels));

    /// <summary>An exception that left this method would end the game. It goes on without this stretch of sound instead.</summary>
    private static void Fill(Span<float> samples)
    {
        Volatile.Write(ref _lastTaken, Stopwatch.GetTimestamp());
        samples.Clear();
        try
        {
            _fill?.Invoke(samples);
        }
        catch (Exception error)
        {
            if (!_hasFailed) Log.Exception(error, nameof(SoundOutput)); // the next ones, some fifty a second, would say the same
            _hasFailed = true;
        }
    }
}
