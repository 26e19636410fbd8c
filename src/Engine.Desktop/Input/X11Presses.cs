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
        if (CurrentDisplay() is not (not 0 and var display)) return false;
        _convert = SetConverter(display, ButtonPress, &Hear);
        return true;
    }

    [UnmanagedCallersOnly]
    private static int Hear(nint display, nint converted, byte* wire)
    {
        int button = wire[ButtonAt] switch { 1 => 0, 3 => 1, 2 => 2, _ => -1 }; // higher numbers are the wheel
        if (button >= 0) Presses.Add(button, *(short*)(wire + XAt), *(short*)(wire + YAt));
        return _convert(display, converted, wire);
    }

    [LibraryImport("libGL.so.1", EntryPoint = "glXGetCurrentDisplay")]
    private static partial nint CurrentDisplay();

    [LibraryImport("libX11.so.6", EntryPoint = "XESetWireToEvent")]
    private static partial delegate* unmanaged<nint, nint, byte*, int> SetConverter(
        nint display, int kind, delegate* unmanaged<nint, nint, byte*, int> convert);
}
