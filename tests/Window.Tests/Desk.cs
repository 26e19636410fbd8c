/*
 * Handles a window from outside through Xlib and its XTest extension, over a connection of its own
 * to the X server. The constructor finds the window by its title, and each action then passes its
 * request through Do, which waits until the server has dealt with it. Faked buttons and keys carry
 * no window: they go wherever the pointer and the focus are, so MoveTo belongs before Press.
 * Minimise and AskToClose instead write to the window what a window manager would.
 */
using System.Runtime.InteropServices;

namespace Window.Tests;

/// <summary>Somebody who sits before the screen: moves the mouse, clicks, types, and pulls at the window's edge.</summary>
internal sealed partial class Desk : IDisposable
{
    /// <summary>
    /// Null takes the display named by the DISPLAY variable. Field initialisers run before the
    /// constructor body, so Find can already use the connection.
    /// </summary>
    private readonly nint _screen = XOpenDisplay(null);
    private readonly nint _window;

    public Desk(string title) => _window = Find(XDefaultRootWindow(_screen),
        title) is var found and not 0 ? found : throw new InvalidOperationException($"there is no window '{title}'");

    public void Resize(int width, int height) => Do(XResizeWindow(_screen, _window, (uint)width, (uint)height));

    /// <summary>Counts from the upper left corner of the window, as the screen does.</summary>
    public void MoveTo(int x, int y) => Do(XWarpPointer(_screen, 0, _window, 0, 0, 0, 0, x, y));

    /// <param name="button">1 left, 2 middle, 3 right.</param>
    public void Press(uint button) => Do(XTestFakeButtonEvent(_screen, button, true, 0));

    public void Release(uint button) => Do(XTestFakeButtonEvent(_screen, button, false, 0));

    public void Type(char letter)
    {
        // For Latin letters the X key symbol equals the character code. No Shift is pressed, so
        // the letter should be one that its key gives by itself.
        byte key = XKeysymToKeycode(_screen, letter);
        Do(XTestFakeKeyEvent(_screen, key, true, 0));
        Do(XTestFakeKeyEvent(_screen, key, false, 0));
    }

    /// <summary>What a window manager notes when it hides a window in its bar, and when it brings it back.</summary>
    public unsafe void Minimise(bool isHidden)
    {
        const int Normal = 1, Iconic = 3, Bits = 32, Replace = 0;
        // Xlib takes 32-bit property values as an array of C longs, which are 8 bytes each on
        // 64-bit Linux; hence long here although Bits is 32.
        long* state = stackalloc long[2];
        (state[0], state[1]) = (isHidden ? Iconic : Normal, 0);
        nint name = XInternAtom(_screen, "WM_STATE", false);
        Do(XChangeProperty(_screen, _window, name, name, Bits, Replace, state, 2));
    }

    /// <summary>What a window manager sends when its close button is clicked.</summary>
    public unsafe void AskToClose()
    {
        const int ClientMessage = 33;
        // An X event takes the room of 24 longs. In a client message on 64-bit Linux, slot 0 holds
        // the type, 4 the window, 5 the message type, 6 the format, and the data begins at 7.
        long* message = stackalloc long[24];
        (message[0], message[4], message[5], message[6]) = (ClientMessage, _window, XInternAtom(_screen, "WM_PROTOCOLS", false), 32);
        message[7] = XInternAtom(_screen, "WM_DELETE_WINDOW", false);
        // With an empty event mask the server delivers the event to the client that created the
        // window.
        Do(XSendEvent(_screen, _window, false, 0, message));
    }

    public void Dispose() => XCloseDisplay(_screen);

    /// <summary>
    /// The argument is evaluated first, so the Xlib call has been made by the time XSync flushes it
    /// and waits. The game itself may still have to poll for the event.
    /// </summary>
    private void Do(int _) => XSync(_screen, false);

    /// <summary>A window manager may have put frames around it.</summary>
    private nint Find(nint parent, string title)
    {
        // Looks at the window itself, then at its children depth first, and gives 0 when no title
        // matches.
        if (XFetchName(_screen, parent, out nint name) != 0 && Marshal.PtrToStringUTF8(name) == title) return parent;
        if (XQueryTree(_screen, parent, out _, out _, out nint children, out uint count) == 0) return 0;
        for (int i = 0; i < count; i++)
            if (Find(Marshal.ReadIntPtr(children, i * nint.Size), title) is var found and not 0) return found;
        return 0;
    }

    private const string X = "libX11.so.6", Test = "libXtst.so.6";

    [LibraryImport(X, StringMarshalling = StringMarshalling.Utf8)] private static partial nint XOpenDisplay(string? name);
    [LibraryImport(X, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint screen, string name,
        [MarshalAs(UnmanagedType.Bool)] bool onlyIfKnown);
    [LibraryImport(X)]
    private static unsafe partial int XSendEvent(nint screen, nint window, [MarshalAs(UnmanagedType.Bool)] bool passOn,
        nint mask, long* message);
    [LibraryImport(X)]
    private static unsafe partial int XChangeProperty(nint screen, nint window, nint name, nint kind, int bits, int mode, long* values,
        int count);
    [LibraryImport(X)] private static partial int XCloseDisplay(nint screen);
    [LibraryImport(X)] private static partial nint XDefaultRootWindow(nint screen);
    [LibraryImport(X)] private static partial int XFetchName(nint screen, nint window, out nint name);
    [LibraryImport(X)]
    private static partial int XQueryTree(nint screen, nint window, out nint root, out nint parent, out nint children,
        out uint count);
    [LibraryImport(X)] private static partial int XResizeWindow(nint screen, nint window, uint width, uint height);
    [LibraryImport(X)]
    private static partial int XWarpPointer(nint screen, nint from, nint to, int fromX, int fromY, uint fromWidth,
        uint fromHeight, int x, int y);
    [LibraryImport(X)] private static partial byte XKeysymToKeycode(nint screen, nint symbol);
    [LibraryImport(X)] private static partial int XSync(nint screen, [MarshalAs(UnmanagedType.Bool)] bool discard);
    [LibraryImport(Test)]
    private static partial int XTestFakeButtonEvent(nint screen, uint button,
        [MarshalAs(UnmanagedType.Bool)] bool isDown, nuint delay);
    [LibraryImport(Test)]
    private static partial int XTestFakeKeyEvent(nint screen, uint key,
        [MarshalAs(UnmanagedType.Bool)] bool isDown, nuint delay);
}
