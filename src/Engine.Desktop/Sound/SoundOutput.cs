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

    private static FillSound? _fill; // the library's callback carries nothing that could lead to an object
    private static bool _hasFailed;

    public SoundOutput(FillSound fill)
    {
        if (!IsSilentMachine) Raylib.InitAudioDevice();
        IsAudible = Raylib.IsAudioDeviceReady();
        if (!IsAudible)
        {
            Log.Info("This machine has no sound card. The game goes on silently.");
            return;
        }
        _fill = fill;
        Raylib.SetAudioStreamBufferSizeDefault(BlockFrames);
        var stream = Raylib.LoadAudioStream(Mixer.Rate, 32, Channels);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
    }

    public bool IsAudible { get; }

    /// <summary>Asking Linux's sound library in vain would fill the screen with its complaints.</summary>
    private static bool IsSilentMachine => OperatingSystem.IsLinux()
        && !(Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*").Any())
        && Environment.GetEnvironmentVariable("PULSE_SERVER") == null
        && !File.Exists($"{Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR")}/pulse/native");

    /// <summary>
    /// Falls silent. The sound card is left to the end of the program: closing it waits for ever when the system's sound server is gone.
    /// </summary>
    public void Dispose() => _fill = null;

    /// <summary>An exception that left this method would end the game. It goes on without this stretch of sound instead.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames)
    {
        var samples = new Span<float>(buffer, (int)frames * Channels);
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
