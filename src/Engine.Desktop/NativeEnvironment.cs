using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>Variables for the libraries below us: .NET's own copy of the environment does not reach them on Linux.</summary>
internal static partial class NativeEnvironment
{
    public static void Set(string name, string value) => SetVariable(name, value, overwrite: 1);

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);
}
