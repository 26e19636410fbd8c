using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine.Desktop.Input;

/// <summary>Reads the window's messages on Windows before the window library does.</summary>
internal static unsafe partial class WindowsMessages
{
    private const int Receiver = -4;
    private const uint SessionEnds = 0x16, LeftDown = 0x201, RightDown = 0x204, MiddleDown = 0x207, Wheel = 0x20A, SidewaysWheel = 0x20E;

    /// <summary>What the system counts for a notch. Touchpads turn the wheel by less.</summary>
    private const float Notch = 120;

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
        switch (message)
        {
            case LeftDown: Press(0); break;
            case RightDown: Press(1); break;
            case MiddleDown: Press(2); break;
            case Wheel: Presses.Turn(across: 0, up: (short)(detail >> 16) / Notch); break;
            case SidewaysWheel: Presses.Turn(across: -(short)(detail >> 16) / Notch, up: 0); break;
            case SessionEnds when detail != 0: SessionEnding?.Invoke(); break;
        }
        return PassOn(_library, window, message, detail, place);

        void Press(int button) => Presses.Add(button, (short)place, (short)(place >> 16));
    }

    [LibraryImport("user32.dll", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowValue(nint window, int index, nint value);

    [LibraryImport("user32.dll", EntryPoint = "CallWindowProcW")]
    private static partial nint PassOn(nint receiver, nint window, uint message, nint detail, nint place);
}
