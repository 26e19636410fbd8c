/*
 * Asks OpenGL for its renderer's name and looks in it for words that mean drawing by the
 * processor. The static constructor maps the library's name to each system's file before the first
 * native call.
 */
using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>Tells whether a graphics card draws, or the processor instead.</summary>
internal static partial class GraphicsCard
{
    private const string Library = "opengl";
    private const int RendererName = 0x1F01;

    private static readonly string[] Substitutes = ["llvmpipe", "softpipe", "swrast", "SwiftShader", "Software", "GDI Generic",
        "Microsoft Basic"];

    /// <summary>
    /// Zero leaves other libraries to the usual search. An assembly takes one resolver; setting a
    /// second throws.
    /// </summary>
    static GraphicsCard() => NativeLibrary.SetDllImportResolver(typeof(GraphicsCard).Assembly,
        static (name, _, _) => name == Library ? NativeLibrary.Load(FileName) : 0);

    /// <summary>Only a guess before a window is open.</summary>
    public static bool IsProbablyMissing => OperatingSystem.IsLinux() && !Directory.Exists("/dev/dri") && !File.Exists("/dev/nvidiactl");

    /// <summary>Known once a window is open.</summary>
    public static string Name => Marshal.PtrToStringUTF8(GetString(RendererName)) ?? "unknown";

    /// <summary>
    /// When OpenGL gives no name, "unknown" matches none of the words, and this is false.
    /// </summary>
    public static bool IsMissing => Substitutes.Any(word => Name.Contains(word, StringComparison.OrdinalIgnoreCase));

    private static string FileName =>
        OperatingSystem.IsWindows() ? "opengl32.dll" : OperatingSystem.IsMacOS()
            ? "/System/Library/Frameworks/OpenGL.framework/OpenGL"
            : "libGL.so.1";

    [LibraryImport(Library, EntryPoint = "glGetString")]
    private static partial nint GetString(int name);
}
