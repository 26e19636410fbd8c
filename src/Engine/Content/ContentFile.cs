using System.Text;
using Engine.Content.Loading;

namespace Engine.Content;

/// <summary>A file with a form of its own, for the format that reads it.</summary>
public sealed class ContentFile
{
    private readonly string _folder;
    private readonly ContentSources _sources;

    internal ContentFile(string folder, string path, ContentSources sources) => (_folder, Path, _sources) = (folder, path, sources);

    /// <summary>Where the file lies in the content folder, with slashes.</summary>
    public string Path { get; }

    /// <summary>The path without its ending, which is the usual name of the asset.</summary>
    public string Name => System.IO.Path.ChangeExtension(Path, null);

    public byte[] Bytes => field ??= File.ReadAllBytes(System.IO.Path.Combine(_folder, Path));
    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>One of the assets that the file holds.</summary>
    public void Add(string name, Asset asset)
    {
        _sources.Claim(name, Path);
        _sources.Add(name, asset);
    }

    /// <param name="line">Counted from 1.</param>
    public void Report(int line, string problem) => _sources.Problems.Add(Path, line, problem);
}
