using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine.Desktop;

/// <summary>
/// Opens the window, or ends the program and says what it lacks. Without a screen or OpenGL 3.3 the window library only complains, goes on
/// without a window, and crashes.
/// </summary>
internal static unsafe class WindowOpener
{
    private const string Needs = "The window does not open. It needs a screen and OpenGL 3.3; "
        + "on Debian: apt-get install libgl1 libgl1-mesa-dri libx11-6 libxcursor1 libxi6 libxinerama1 libxrandr2";

    /// <summary>
    /// How the complaints begin after which there is no window: no screen, and no OpenGL, too old a one, or none that fits.
    /// </summary>
    private static readonly string[] Last =
        ["GLFW: Failed to initialize", "GLFW: Error: 65542 ", "GLFW: Error: 65543 ", "GLFW: Error: 65545 "];

    public static void Open(int width, int height, string title)
    {
        Raylib.SetTraceLogCallback(&Hear);
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Hear(int level, sbyte* text, sbyte* values)
    {
        string complaint = Logging.GetLogMessage((nint)text, (nint)values);
        Console.Error.WriteLine(complaint);
        if (!Array.Exists(Last, complaint.StartsWith)) return;
        Console.Error.WriteLine(Needs);
        ProgramEnd.SkipTearDown(exitCode: 1);
        Environment.Exit(1);
    }
}
