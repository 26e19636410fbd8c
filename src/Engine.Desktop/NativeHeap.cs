using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>Memory that the collector knows nothing of: that of the libraries below us, and of sounds in the making.</summary>
public static partial class NativeHeap
{
    /// <summary>Larger than what comes and goes with each frame.</summary>
    private const int LargeBlock = 8 << 20;

    private const int TrimThreshold = -1, MapThreshold = -3;

    /// <summary>
    /// The system gets large blocks back as soon as they are freed. Linux's library would learn from the first of them to keep the others,
    /// some 70 MB when music has been rendered.
    /// </summary>
    public static void GiveBackLargeBlocks()
    {
        if (!OperatingSystem.IsLinux()) return;
        SetOption(MapThreshold, LargeBlock);
        SetOption(TrimThreshold, LargeBlock);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
