using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Window.Tests;

/// <summary>A sound server as on a Linux desktop, whose card nobody hears.</summary>
/// <param name="folder">An empty one of its own.</param>
public sealed class SilentCard(string folder) : IDisposable
{
    private const string Program = "pulseaudio";

    private Process? _server;

    public static bool IsPossible => Environment.GetEnvironmentVariable("PATH")!.Split(':').Any(static folder => File.Exists($"{folder}/{Program}"));

    private string Socket => Path.Combine(folder, "socket");

    public void TurnOn()
    {
        _server = Start(Program, "-n", "--daemonize=no", "--use-pid-file=no", "--exit-idle-time=-1", "--log-target=null",
            "-L", "module-null-sink sink_name=card format=float32le rate=48000 channels=2",
            "-L", $"module-native-protocol-unix auth-anonymous=1 socket={Socket}");
        SpinWait.SpinUntil(() => File.Exists(Socket), TimeSpan.FromMinutes(1));
    }

    /// <summary>As when it crashes.</summary>
    public void Kill()
    {
        _server!.Kill();
        _server.WaitForExit();
        File.Delete(Socket);
    }

    /// <summary>What comes out at the card meanwhile, left and right in turn.</summary>
    public float[] Listen(Action meanwhile)
    {
        using var recorder = Start("parec", "--device=card.monitor", "--raw", "--format=float32le", "--rate=48000", "--channels=2");
        using var heard = new MemoryStream();
        var listening = recorder.StandardOutput.BaseStream.CopyToAsync(heard);
        meanwhile();
        recorder.Kill();
        listening.Wait();
        return MemoryMarshal.Cast<byte, float>(heard.ToArray()).ToArray();
    }

    /// <summary>Has a program that is about to start play through this card.</summary>
    public void Serve(ProcessStartInfo program) => program.Environment["PULSE_SERVER"] = $"unix:{Socket}";

    public void Dispose() => Kill();

    private Process Start(string program, params string[] options)
    {
        var start = new ProcessStartInfo(program, options) { RedirectStandardOutput = true };
        start.Environment["HOME"] = start.Environment["PULSE_RUNTIME_PATH"] = folder;
        Serve(start);
        return Process.Start(start)!;
    }
}

/// <summary>A test that only runs where there is a sound server to start, as on the machine of continuous integration.</summary>
public sealed class SilentCardFactAttribute : FactAttribute
{
    public SilentCardFactAttribute()
    {
        if (!SilentCard.IsPossible) Skip = "PulseAudio is not installed.";
    }
}
