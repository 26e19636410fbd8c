using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json;
using Engine.Content.Forms;
using Engine.Content.Source;
using Engine.Input;

namespace Engine.Content.Loading;

/// <summary>
/// Reads all files, makes all assets, then fills them: so they may refer to each other in circles. Each step runs on all processors.
/// </summary>
internal sealed class ContentLoader
{
    /// <summary>Tells editors what may be written.</summary>
    private const string SchemaFile = "schema.json";

    /// <summary>Folders whose files the engine reads with readers of their own.</summary>
    private static readonly IContentFormat[] OwnFormats = [new FolderFormat("look"), new FolderFormat("icons"), new FolderFormat("art"),
        new FolderFormat("sounds"), new FolderFormat("figures")];

    /// <summary>By the names of the assemblies: finding out how their types are written costs more than a second load.</summary>
    private static readonly ConcurrentDictionary<string, FormIndex> Forms = [];

    private readonly string _folder;
    private readonly IContentFormat[] _formats;
    private readonly ContentSources _sources;

    public ContentLoader(string folder, IEnumerable<Assembly> code, IEnumerable<IContentFormat> formats)
    {
        _folder = folder;
        _formats = [.. formats, .. OwnFormats];
        _sources = new ContentSources(FormsOf([typeof(ContentLoader).Assembly, .. code]), new ProblemList());
    }

    /// <param name="names">What fields may name besides scenes, controls and what the assets declare.</param>
    /// <param name="needed">What formats and fields rely on. It may go on while the assets are made.</param>
    public ContentLibrary Load(IEnumerable<(NameKind, string)> names, Task needed)
    {
        var files = Directory.EnumerateFiles(_folder, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(_folder, file).Replace('\\', '/')).ToLookup(path => FormatOf(path) == null);
        Parallel.ForEach(files[true], ReadAsset);
        var drafts = _sources.Written.AsParallel().Select(entry => AssetDraft.Create(entry.Key, entry.Value, _sources)).ToArray();
        needed.GetAwaiter().GetResult();
        Parallel.ForEach(files[false], path => ReadWith(FormatOf(path)!, new ContentFile(path, BytesOf(path), _sources)));
        Parallel.ForEach(drafts, draft => draft?.Fill());
        _sources.ReportMissingInner();
        var scenes = _sources.Assets.Where(static entry => entry.Value is SceneTemplate)
            .Select(static entry => (NameKind.Scene, entry.Key));
        _sources.Names.Report([.. names, .. scenes, .. ControlPaths.All.Select(static path => (NameKind.Control, path))],
            _sources.Problems);
        var problems = _sources.Problems.Sorted();
        return problems.Count == 0 ? new ContentLibrary(_sources.Assets, _sources.InnerAssets) : throw new ContentException(problems);
    }

    private static FormIndex FormsOf(Assembly[] code) =>
        Forms.GetOrAdd(string.Join<Assembly>(' ', code), _ => new FormIndex(new KindIndex(code)));

    private IContentFormat? FormatOf(string path) => Array.Find(_formats, format => format.Reads(path));

    private byte[] BytesOf(string path) => File.ReadAllBytes(Path.Combine(_folder, path));

    private void ReadAsset(string path)
    {
        if (!path.EndsWith(".json", StringComparison.Ordinal) || path == SchemaFile) return;
        string name = Path.ChangeExtension(path, null);
        _sources.Claim(name, path);
        if (SourceReader.Read(path, BytesOf(path), _sources.Problems) is { } written) _sources.AddWritten(name, written);
    }

    private static void ReadWith(IContentFormat format, ContentFile file)
    {
        try
        {
            format.Read(file);
        }
        catch (Exception exception) when (exception is FormatException or JsonException)
        {
            file.Report((int)((exception as JsonException)?.LineNumber + 1 ?? 0), exception.Message);
        }
    }
}
