using Talvik.Common.Text;

namespace Talvik.Files;

/// <summary>Files that survive a crash, a full disk and whatever else may stop the game while it writes.</summary>
public static class SafeFile
{
    /// <summary>Nothing that the game keeps comes near this; a larger file is not one of ours.</summary>
    public const int LargestSize = 32 << 20;

    /// <summary>Where the last good version of a file is kept.</summary>
    public static string BackupOf(string path) => path + ".last";

    /// <summary>There is no such file, and none was being replaced when the game ended. So it is new, or somebody has deleted it.</summary>
    public static bool IsMissing(string path) => !File.Exists(path) && !File.Exists(NewVersionOf(path));

    /// <summary>Until the new version is safely on the disk, the old one stays in place.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string beside = NewVersionOf(path);
        using (var stream = new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0))
        {
            stream.Write(content);
            stream.Flush(flushToDisk: true);
        }
        if (File.Exists(path)) File.Replace(beside, path, BackupOf(path), ignoreMetadataErrors: true);
        else File.Move(beside, path);
    }

    /// <summary>Null when there is no such file.</summary>
    public static byte[]? Read(string path)
    {
        if (!File.Exists(path)) return null;
        using var stream = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        if (stream.Length > LargestSize) throw new InvalidDataException($"It is too large ({stream.Length} bytes).");
        byte[] content = new byte[stream.Length];
        stream.ReadExactly(content);
        return content;
    }

    /// <summary>
    /// Puts the last good version where the newest is, and sets that aside. The game may end at any moment, so there always is a file:
    /// without one the player would seem to have deleted it.
    /// </summary>
    /// <returns>The new name of the newest, if there was one.</returns>
    public static string? Restore(string path)
    {
        string? aside = File.Exists(path) ? NameAside(path) : null;
        if (aside == null) File.Move(BackupOf(path), path);
        else File.Replace(BackupOf(path), path, aside, ignoreMetadataErrors: true);
        return aside;
    }

    /// <summary>Gives the file a name under which nothing will ever overwrite it, and tells that name.</summary>
    public static string SetAside(string path)
    {
        string aside = NameAside(path);
        File.Move(path, aside);
        return aside;
    }

    /// <summary>Like setting aside, but the file stays in use as well.</summary>
    public static string KeepCopy(string path)
    {
        string aside = NameAside(path);
        File.Copy(path, aside);
        return aside;
    }

    private static string NewVersionOf(string path) => path + ".new";

    private static string NameAside(string path) => UniqueStringGeneration.GenerateWithNumericSuffix(path + ".aside", File.Exists);
}
