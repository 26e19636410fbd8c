using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Diagnostics;

namespace Engine.Desktop;

/// <summary>A screen in memory, for Linux machines without one. It goes when the program ends, however it ends.</summary>
internal sealed partial class VirtualScreen : IDisposable
{
    private readonly Process _server;
    private readonly nint _connection;

    private VirtualScreen()
    {
        // Such a server ends with its last client: our own connection keeps it while windows come and go.
        var start = new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1920x1080x24 +extension GLX -nolisten tcp -terminate")
        { RedirectStandardOutput = true, RedirectStandardError = true };
        _server = Start(start);
        string number = _server.StandardOutput.ReadLine()
            ?? throw new InvalidOperationException("Xvfb does not start: " + _server.StandardError.ReadToEnd());
        _server.ErrorDataReceived += static (_, _) => { }; // a full pipe would stop it
        _server.BeginErrorReadLine();
        NativeEnvironment.Set("DISPLAY", ":" + number);
        _connection = Connect(null);
        Log.Info($"This machine has no screen. The game runs on a virtual one, number {number}.");
    }

    /// <summary>Nothing where there is a real screen.</summary>
    public static VirtualScreen? StartIfNeeded()
    {
        bool isNeeded = OperatingSystem.IsLinux() && !IsSet("DISPLAY") && !IsSet("WAYLAND_DISPLAY");
        return isNeeded ? new VirtualScreen() : null;
    }

    public void Dispose()
    {
        if (_connection != 0) Disconnect(_connection);
        _server.Kill();
        _server.Dispose();
    }

    private static bool IsSet(string name) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name));

    private static Process Start(ProcessStartInfo start)
    {
        try
        {
            return Process.Start(start)!;
        }
        catch (Win32Exception)
        {
            throw new InvalidOperationException(
                "This machine has no screen, and no Xvfb for a virtual one. On Debian: apt-get install xvfb libgl1-mesa-dri");
        }
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Connect(string? display);

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int Disconnect(nint connection);
}
