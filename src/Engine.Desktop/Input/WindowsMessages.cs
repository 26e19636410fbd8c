using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine.Desktop.Input;

/// <summary>Reads the window's messages on Windows before the window library does.</summary>
internal static unsafe partial class WindowsMessages
{
    private const int Receiver = -4;
    private const uint SessionEnds = 0x16, LeftDown = 0x201, RightDown = 0x204, MiddleDown = 0x207;

    private static nint _library;

    /// <summary>Called when the player logs off or shuts down; the system ends the game when it returns.</summary>
    public static Action? SessionEnding { get; set; }

    public static bool Listen()
    {
        delegate* unmanaged<nint, uint, nint, nint, nint> hear = &Hear;
        _library = SetWindowValue((nint)Raylib.GetWindowHandle(), Receiver, (nint)hear);
        return _library != 0;
    }

    [UnmanagedCallersOnly]
    private static nint Hear(nint window, uint message, nint detail, nint place)
    {
        int button = message switch { LeftDown => 0, RightDown => 1, MiddleDown => 2, _ => -1 };
        if (button >= 0) Presses.Add(button, (short)place, (short)(place >> 16));
        if (message == SessionEnds && detail != 0) SessionEnding?.Invoke();
        return PassOn(_library, window, message, detail, place);
    }

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowValue(nint window, int index, nint value);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint PassOn(nint receiver, nint window, uint message, nint detail, nint place);
}
