using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json;
using Engine.Content.Forms;
using Engine.Content.Source;
using Engine.Input;

namespace Engine.Content.Loading;

/// <summary>Reads all files, makes all assets, then fills them: so they may refer to each other in circles. Each step runs on all processors.</summary>
internal sealed class ContentLoader
{
    /// <summary>Tells editors what may be written.</summary>
    private const string SchemaFile = "schema.json";

    /// <summary>Folders whose files the engine reads with readers of their own.</summary>
    private static readonly IContentFormat[] OwnFormats = [new FolderFormat("look"), new FolderFormat("icons"), new FolderFormat("art"), new FolderFormat("sounds"), new FolderFormat("figures")];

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
    public ContentLibrary Load(IEnumerable<(NameKind, string)> names)
    {
        Parallel.ForEach(Directory.EnumerateFiles(_folder, "*", SearchOption.AllDirectories), ReadFile);
        var drafts = _sources.Written.AsParallel().Select(entry => AssetDraft.Create(entry.Key, entry.Value, _sources)).ToArray();
        Parallel.ForEach(drafts, draft => draft?.Fill());
        _sources.ReportMissingInner();
        var scenes = _sources.Assets.Where(static entry => entry.Value is SceneTemplate).Select(static entry => (NameKind.Scene, entry.Key));
        _sources.Names.Report([.. names, .. scenes, .. ControlPaths.All.Select(static path => (NameKind.Control, path))], _sources.Problems);
        var problems = _sources.Problems.Sorted();
        return problems.Count == 0 ? new ContentLibrary(_sources.Assets, _sources.InnerAssets) : throw new ContentException(problems);
    }

    private static FormIndex FormsOf(Assembly[] code) => Forms.GetOrAdd(string.Join<Assembly>(' ', code), _ => new FormIndex(new KindIndex(code)));

    private void ReadFile(string fullPath)
    {
        string path = Path.GetRelativePath(_folder, fullPath).Replace('\\', '/');
        foreach (var format in _formats)
        {
            if (!format.Reads(path)) continue;
            ReadWith(format, new ContentFile(path, File.ReadAllBytes(fullPath), _sources));
            return;
        }
        if (!path.EndsWith(".json", StringComparison.Ordinal) || path == SchemaFile) return;
        string name = Path.ChangeExtension(path, null);
        _sources.Claim(name, path);
        if (SourceReader.Read(path, File.ReadAllBytes(fullPath), _sources.Problems) is { } written) _sources.AddWritten(name, written);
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
