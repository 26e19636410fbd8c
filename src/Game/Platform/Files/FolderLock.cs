namespace Talvik.Files;

/// <summary>
/// Keeps a second game away from a user folder, where the two would overwrite each other's saves. The lock is an open file, so the
/// system frees it however the game ends.
/// </summary>
public sealed class FolderLock : IDisposable
{
    private FileStream? _file;

    public bool IsHeldByAnother { get; private set; }

    public static FolderLock Take(string folder)
    {
        string path = Path.Combine(folder, "running.lock");
        var taken = new FolderLock();
        try
        {
            Directory.CreateDirectory(folder);
            taken._file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Where the file cannot even be made, as on a full disk, the game plays on and reports its failing saves.
            taken.IsHeldByAnother = exception is IOException && File.Exists(path);
        }
        return taken;
    }

    public void Dispose() => _file?.Dispose();
}
