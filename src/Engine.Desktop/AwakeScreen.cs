/*
 * Asks the desktop's screen saver service over D-Bus to hold off for as long as IsWanted is true.
 * Setting it starts a background task that opens a connection, sends one request and then sleeps;
 * clearing it cancels that sleep, which lets the connection go.
 */
using Engine.Diagnostics;
using Tmds.DBus.Protocol;

namespace Engine.Desktop;

/// <summary>Keeps a Linux desktop from darkening or locking the screen while the player only watches.</summary>
internal sealed class AwakeScreen(string program) : IDisposable
{
    private const string Service = "org.freedesktop.ScreenSaver", Place = "/org/freedesktop/ScreenSaver";

    /// <summary>
    /// Not null exactly while the request is wanted, so it is also the state behind IsWanted.
    /// </summary>
    private CancellationTokenSource? _end;

    public bool IsWanted
    {
        get => _end != null;
        set
        {
            // Without this, setting true twice would open a second connection.
            if (value == IsWanted) return;
            _end?.Cancel();
            _end = value ? new CancellationTokenSource() : null;
            // The task keeps its own copy of the token, since _end may be replaced meanwhile.
            if (_end?.Token is { } end && OperatingSystem.IsLinux()) Task.Run(() => Keep(end), CancellationToken.None);
        }
    }

    public void Dispose() => IsWanted = false;

    /// <summary>The desktop forgets the request when the connection that made it closes, so a crash leaves nothing behind.</summary>
    private async Task Keep(CancellationToken end)
    {
        if (DBusAddress.Session is not { } address) return;
        try
        {
            using var desktop = new DBusConnection(address);
            await desktop.ConnectAsync();
            await desktop.CallMethodAsync(Request(desktop));
            // Holds the connection open; cancelling throws here, and leaving the method disposes
            // it.
            await Task.Delay(Timeout.Infinite, end);
        }
        catch (OperationCanceledException)
        {
        }
        catch (DBusExceptionBase problem)
        {
            Log.Info($"The screen may go dark while nobody touches the mouse: {problem.Message}");
        }
    }

    private MessageBuffer Request(DBusConnection desktop)
    {
        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, "Inhibit", "ss");
        writer.WriteString(program);
        writer.WriteString("The game is being played");
        return writer.CreateMessage();
    }
}
