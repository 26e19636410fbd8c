namespace Engine.Content;

/// <summary>The files of a folder that have a reader of their own.</summary>
/// <param name="folder">In the content folder, such as "sounds/music".</param>
/// <param name="read">Checks or adds a file's assets. Without it the files are left alone here, for whoever reads them later.</param>
public sealed class FolderFormat(string folder, Action<ContentFile>? read = null) : IContentFormat
{
    public bool Reads(string path) => path.StartsWith(folder + "/", StringComparison.Ordinal);

    public void Read(ContentFile file) => read?.Invoke(file);
}
