using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using Engine.Content.Forms;
using Engine.Content.Source;

namespace Engine.Content.Loading;

/// <summary>What stands in the files, and the assets that were made of it so far.</summary>
internal sealed class ContentSources
{
    /// <summary>More than a game's files hold. All processors would wait whenever a table grows.</summary>
    private const int Room = 8000;

    private readonly ConcurrentDictionary<string, string> _files;
    private readonly ConcurrentDictionary<string, SourceValue> _written;
    private readonly ConcurrentDictionary<string, Asset> _assets = Table<string, Asset>();
    private readonly ConcurrentDictionary<string, InnerAsset> _inner = Table<string, InnerAsset>();
    private readonly ConcurrentDictionary<(object Owner, object Id), string> _ids = Table<(object, object), string>();

    /// <summary>The names of all assets in order, once somebody has asked for a folder.</summary>
    private string[]? _order;

    /// <param name="formatFiles">The files that have a reader of their own.</param>
    public ContentSources(string folder, FormIndex forms, IEnumerable<string> formatFiles)
    {
        (Folder, Forms, FormatFiles) = (folder, forms, [.. formatFiles]);
        (_files, _written) = (Table<string, string>(), Table<string, SourceValue>());
    }

    /// <summary>The same files, from which no assets are made yet.</summary>
    public ContentSources(ContentSources earlier)
    {
        (Folder, Forms, FormatFiles) = (earlier.Folder, earlier.Forms, earlier.FormatFiles);
        (_files, _written) = (earlier._files, earlier._written);
    }

    public string Folder { get; }
    public FormIndex Forms { get; }
    public IReadOnlyList<string> FormatFiles { get; }
    public ProblemList Problems { get; } = new();
    public NameCheck Names { get; } = new();
    public IEnumerable<KeyValuePair<string, SourceValue>> Written => _written;
    public IDictionary<string, Asset> Assets => _assets;

    /// <summary>Templates that are being built, the one first that was asked for.</summary>
    public List<Template> Unfinished { get; } = [];

    /// <summary>Also for broken files: what refers to them is no mistake of its own.</summary>
    public void Claim(string name, string file)
    {
        string first = _files.GetOrAdd(name, file);
        if (first != file) Problems.Add(file, 0, $"there is a second '{name}' in {first}");
    }

    public void AddWritten(string name, SourceValue written) => _written[name] = written;

    public void Add(string name, Asset asset)
    {
        asset.AssetName = name;
        _assets[name] = asset;
        _order = null;
    }

    /// <summary>The inner asset of this name, made on first use: when its owner is read, or when something refers to it.</summary>
    public InnerAsset Inner(string name, Func<Asset> create) => _inner.GetOrAdd(name, _ =>
    {
        var asset = create();
        asset.AssetName = name;
        return new InnerAsset(asset);
    });

    /// <summary>The names of inner assets that somebody refers to where nobody wrote one.</summary>
    public void ReportMissingInner()
    {
        foreach (var (name, inner) in _inner)
            if (!inner.IsWritten && inner.Referrer is { } referrer) Problems.Add(referrer, $"there is no asset at '{name}'");
    }

    /// <summary>These, if nothing is wrong with them.</summary>
    /// <exception cref="ContentException"/>
    public ContentSources Checked() => Problems.Sorted() is { Count: > 0 } problems ? throw new ContentException(problems) : this;

    /// <summary>The asset that is written inside another, under its whole name.</summary>
    public Asset? FindInner(string name)
    {
        BuildOwner(name);
        return _inner.GetValueOrDefault(name)?.Asset;
    }

    /// <summary>What a template holds is filled when the template is built.</summary>
    public void BuildOwner(string inner)
    {
        if (_assets.GetValueOrDefault(inner.Split('#')[0]) is Template owner) owner.Build();
    }

    /// <summary>An empty one for what is written there. Nothing if it is something else, or builds on a part of another file.</summary>
    public Template? TemplateFor(SourceValue written)
    {
        for (int depth = 0; written["from"] is { } from; depth++)
        {
            if (depth > _written.Count || FindWritten(from.Text) is not { } found) return null;
            written = found;
        }
        return written.Fields is not [var only] ? null : only.Name switch
        {
            nameof(Template) => new Template(),
            nameof(SceneTemplate) => new SceneTemplate(),
            _ => null,
        };
    }

    /// <summary>Gives the one who has this id already.</summary>
    /// <param name="owner">Within which ids have to differ.</param>
    public string ClaimId(object owner, object id, string name) => _ids.GetOrAdd((owner, id), name);

    public bool TryFind(string name, [NotNullWhen(true)] out Asset? asset) => _assets.TryGetValue(name, out asset);

    /// <summary>
    /// The assets of a folder, sorted by name. Each new game asks for a hundred of them, so it does not look through all assets.
    /// </summary>
    public Asset[] InFolder(string start, Type wanted)
    {
        string[] names = _order ??= [.. _assets.Keys.Order(StringComparer.Ordinal)];
        int first = Array.BinarySearch(names, start, StringComparer.Ordinal);
        return [.. names.Skip(first < 0 ? ~first : first).TakeWhile(name => name.StartsWith(start, StringComparison.Ordinal))
            .Select(name => _assets[name]).Where(wanted.IsInstanceOfType)];
    }

    public bool IsKnown(string name) => _files.ContainsKey(name);

    public SourceValue? FindWritten(string name) => _written.GetValueOrDefault(name);

    /// <summary>The names of all assets that can fill such a field.</summary>
    public IEnumerable<string> NamesFor(Type wanted) => _assets.Where(entry =>
        entry.Value is Template || wanted.IsInstanceOfType(entry.Value)).Select(entry => entry.Key).Order(StringComparer.Ordinal);

    private static ConcurrentDictionary<TKey, T> Table<TKey, T>() where TKey : notnull => new(4 * Environment.ProcessorCount, Room);
}
