using Engine.Content;

namespace Engine.Tests.Content;

/// <summary>A content folder that lives as long as a test.</summary>
public sealed class ContentFolder : IDisposable
{
    private readonly string _path = Directory.CreateTempSubdirectory("content").FullName;

    /// <param name="name">The asset's name; a name with an ending is written as it is.</param>
    public ContentFolder With(string name, string text)
    {
        string path = Path.Combine(_path, Path.HasExtension(name) ? name : name + ".json");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        return this;
    }

    public ContentLibrary Load(params IContentFormat[] formats) => ContentLibrary.Load(_path, [typeof(ContentFolder).Assembly], formats);

    /// <summary>As a published game loads what was checked before.</summary>
    public ContentLibrary LoadUnchecked() => ContentLibrary.Load(_path, [typeof(ContentFolder).Assembly], checksAll: false);

    /// <summary>What loading complains about, a line each.</summary>
    public string Problems(params IContentFormat[] formats) =>
        string.Join('\n', Assert.Throws<ContentException>(() => Load(formats)).Problems);

    public void Dispose() => Directory.Delete(_path, recursive: true);
}
