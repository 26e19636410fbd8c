/*
 * Puts its own function in place of Xlib's converter for button presses, and so hears each one as
 * it comes off the wire. Hear passes it to Presses, then calls the converter that was there
 * before, so the window library still gets its event. Listen must run on the thread where the
 * window's OpenGL context is current.
 */
using System.Runtime.InteropServices;

namespace Engine.Desktop.Input;

/// <summary>Reads the events on the window's X11 connection.</summary>
internal static unsafe partial class X11Presses
{
    private const int ButtonPress = 4;

    /// <summary>Where the button's number and the pointer's position lie in an event on the wire, in bytes.</summary>
    private const int ButtonAt = 1, XAt = 24, YAt = 26;

    private static delegate* unmanaged<nint, nint, byte*, int> _convert;

    /// <returns>False without X11.</returns>
    public static bool Listen()
    {
        // Zero means that no GLX context is current on this thread; nothing is replaced then.
        if (CurrentDisplay() is not (not 0 and var display)) return false;
        _convert = SetConverter(display, ButtonPress, &Hear);
        return true;
    }

    [UnmanagedCallersOnly]
    private static int Hear(nint display, nint converted, byte* wire)
    {
        // X11 counts 2 as middle and 3 as right, the reverse of Presses, and reports wheel notches
        // as buttons 4 to 7.
        switch (wire[ButtonAt])
        {
            case 1: Press(0); break;
            case 3: Press(1); break;
            case 2: Press(2); break;
            case 4: Presses.Turn(across: 0, up: 1); break;
            case 5: Presses.Turn(across: 0, up: -1); break;
            case 6: Presses.Turn(across: 1, up: 0); break;
            case 7: Presses.Turn(across: -1, up: 0); break;
        }
        return _convert(display, converted, wire);

        void Press(int button) => Presses.Add(button, *(short*)(wire + XAt), *(short*)(wire + YAt));
    }

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentDisplay();

    [LibraryImport("libX11.so.6", EntryPoint = "XESetWireToEvent")]
    private static partial delegate* unmanaged<nint, nint, byte*, int> SetConverter(
        nint display, int kind, delegate* unmanaged<nint, nint, byte*, int> convert);
}
