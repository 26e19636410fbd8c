using System.Reflection;
using Engine.Content.Forms;
using Engine.Content.Source;

namespace Engine.Content.Loading;

/// <summary>Reads all files, makes all assets, then fills them: so they may refer to each other in circles. Each step runs on all processors.</summary>
internal sealed class ContentLoader
{
    private readonly string _folder;
    private readonly IContentFormat[] _formats;
    private readonly ContentSources _sources;

    public ContentLoader(string folder, IEnumerable<Assembly> code, IEnumerable<IContentFormat> formats)
    {
        _folder = folder;
        _formats = [.. formats];
        _sources = new ContentSources(new FormIndex(new KindIndex([typeof(ContentLoader).Assembly, .. code])), new ProblemList());
    }

    public ContentLibrary Load()
    {
        Parallel.ForEach(Directory.EnumerateFiles(_folder, "*", SearchOption.AllDirectories), ReadFile);
        var drafts = _sources.Written.AsParallel().Select(entry => AssetDraft.Create(entry.Key, entry.Value, _sources)).ToArray();
        Parallel.ForEach(drafts, draft => draft?.Fill());
        var problems = _sources.Problems.Sorted();
        return problems.Count == 0 ? new ContentLibrary(_sources.Assets) : throw new ContentException(problems);
    }

    private void ReadFile(string fullPath)
    {
        string path = Path.GetRelativePath(_folder, fullPath).Replace('\\', '/');
        foreach (var format in _formats)
        {
            if (!format.Reads(path)) continue;
            format.Read(new ContentFile(path, File.ReadAllBytes(fullPath), _sources));
            return;
        }
        if (!path.EndsWith(".json", StringComparison.Ordinal) || path == SchemaFile) return;
        string name = Path.ChangeExtension(path, null);
        _sources.Claim(name, path);
        if (SourceReader.Read(path, File.ReadAllBytes(fullPath), _sources.Problems) is { } written) _sources.AddWritten(name, written);
    }

    /// <summary>Tells editors what may be written.</summary>
    private const string SchemaFile = "schema.json";
}
