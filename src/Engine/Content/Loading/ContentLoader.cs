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

    /// <summary>How the types of some assemblies are written, by their names. Finding that out costs more than a second load.</summary>
    private static readonly ConcurrentDictionary<string, Lazy<FormIndex>> Forms = [];

    private readonly string _folder;
    private readonly IContentFormat[] _formats;

    public ContentLoader(string folder, IEnumerable<IContentFormat> formats)
    {
        _folder = folder;
        _formats = [.. formats, .. OwnFormats];
    }

    /// <param name="code">Where the classes are that the files name, besides the engine's own.</param>
    /// <param name="names">What fields may name besides scenes, controls and what the assets declare.</param>
    /// <param name="needed">What formats and fields rely on. It may go on while the assets are made.</param>
    /// <param name="checksAll">Without it trees wait until somebody asks for them, and so do the mistakes in them.</param>
    public ContentLibrary Load(IEnumerable<Assembly> code, IEnumerable<(NameKind, string)> names, Task needed, bool checksAll)
    {
        var files = Directory.EnumerateFiles(_folder, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(_folder, file).Replace('\\', '/')).ToLookup(path => FormatOf(path) == null);
        var sources = new ContentSources(_folder, FormsOf([typeof(ContentLoader).Assembly, .. code]), files[false]);
        Parallel.ForEach(files[true], path => ReadAsset(path, sources));
        var drafts = sources.Written.AsParallel().Select(entry => checksAll
            ? AssetDraft.Create(entry.Key, entry.Value, sources)
            : CreateWithoutTree(entry.Key, entry.Value, sources)).ToArray();
        needed.GetAwaiter().GetResult();
        Parallel.ForEach(sources.FormatFiles, path => ReadWithFormat(path, sources));
        Parallel.ForEach(drafts, draft => draft?.Fill());
        if (checksAll) CheckNames(names, sources);
        return new ContentLibrary(sources.Checked());
    }

    /// <summary>On the calling thread alone: several games may begin at once.</summary>
    public ContentLibrary LinkAnew(ContentSources earlier)
    {
        var sources = new ContentSources(earlier);
        foreach (string path in sources.FormatFiles) ReadWithFormat(path, sources);
        AssetDraft?[] drafts = [.. sources.Written.Select(entry => CreateWithoutTree(entry.Key, entry.Value, sources))];
        foreach (var draft in drafts) draft?.Fill();
        return new ContentLibrary(sources.Checked());
    }

    /// <summary>Trees are most of the work, and most are never seen in a game.</summary>
    private static AssetDraft? CreateWithoutTree(string name, SourceValue written, ContentSources sources)
    {
        if (sources.TemplateFor(written) is not { } template) return AssetDraft.Create(name, written, sources);
        template.BuildLater(new LateBuild(template, name, written, sources));
        sources.Add(name, template);
        return null;
    }

    private static void CheckNames(IEnumerable<(NameKind, string)> names, ContentSources sources)
    {
        sources.ReportMissingInner();
        var scenes = sources.Assets.Where(static entry => entry.Value is SceneTemplate)
            .Select(static entry => (NameKind.Scene, entry.Key));
        sources.Names.Report([.. names, .. scenes, .. ControlPaths.All.Select(static path => (NameKind.Control, path))],
            sources.Problems);
    }

    private static FormIndex FormsOf(Assembly[] code) =>
        Forms.GetOrAdd(string.Join<Assembly>(' ', code), _ => new Lazy<FormIndex>(() => new FormIndex(new KindIndex(code)))).Value;

    private IContentFormat? FormatOf(string path) => Array.Find(_formats, format => format.Reads(path));

    private void ReadAsset(string path, ContentSources sources)
    {
        if (!path.EndsWith(".json", StringComparison.Ordinal) || path == SchemaFile) return;
        string name = Path.ChangeExtension(path, null);
        sources.Claim(name, path);
        byte[] bytes = File.ReadAllBytes(Path.Combine(_folder, path));
        if (SourceReader.Read(path, bytes, sources.Problems) is { } written) sources.AddWritten(name, written);
    }

    private void ReadWithFormat(string path, ContentSources sources)
    {
        var file = new ContentFile(_folder, path, sources);
        try
        {
            FormatOf(path)!.Read(file);
        }
        catch (Exception exception) when (exception is FormatException or JsonException)
        {
            file.Report((int)((exception as JsonException)?.LineNumber + 1 ?? 0), exception.Message);
        }
    }
}
