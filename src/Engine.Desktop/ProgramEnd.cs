using System.Runtime.InteropServices;

namespace Engine.Desktop;

public static partial class ProgramEnd
{
    /// <summary>
    /// Ends the program here and now. An ordinary end tears down the native libraries while workers may still be painting with them, and
    /// now and then crashes on it. Windows stops the workers first, so there this does nothing.
    /// </summary>
    public static void SkipTearDown(int exitCode)
    {
        if (!OperatingSystem.IsWindows()) Exit(exitCode);
    }

    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void Exit(int exitCode);
}
