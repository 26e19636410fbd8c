using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using Engine.Content.Forms;
using Engine.Content.Source;

namespace Engine.Content.Loading;

/// <summary>What stands in the files, and the assets that were made of it so far.</summary>
internal sealed class ContentSources(FormIndex forms, ProblemList problems)
{
    private readonly ConcurrentDictionary<string, string> _files = new();
    private readonly ConcurrentDictionary<string, SourceValue> _written = new();
    private readonly ConcurrentDictionary<string, Asset> _assets = new();

    public FormIndex Forms => forms;
    public ProblemList Problems => problems;
    public IEnumerable<KeyValuePair<string, SourceValue>> Written => _written;
    public IDictionary<string, Asset> Assets => _assets;

    /// <summary>Also for broken files: what refers to them is no mistake of its own.</summary>
    public void Claim(string name, string file)
    {
        string first = _files.GetOrAdd(name, file);
        if (first != file) problems.Add(file, 0, $"there is a second '{name}' in {first}");
    }

    public void AddWritten(string name, SourceValue written) => _written[name] = written;

    public void Add(string name, Asset asset)
    {
        asset.Name = name;
        _assets[name] = asset;
    }

    public bool TryFind(string name, [NotNullWhen(true)] out Asset? asset) => _assets.TryGetValue(name, out asset);

    /// <summary>By name.</summary>
    public Asset[] InFolder(string start, Type wanted) =>
        [.. _assets.Where(entry => entry.Key.StartsWith(start, StringComparison.Ordinal) && wanted.IsInstanceOfType(entry.Value)).OrderBy(entry => entry.Key, StringComparer.Ordinal).Select(entry => entry.Value)];

    public bool IsKnown(string name) => _files.ContainsKey(name);

    public SourceValue? FindWritten(string name) => _written.GetValueOrDefault(name);

    /// <summary>The names of all assets that can fill such a field.</summary>
    public IEnumerable<string> NamesFor(Type wanted) => _assets.Where(entry => entry.Value is Template || wanted.IsInstanceOfType(entry.Value)).Select(entry => entry.Key).Order(StringComparer.Ordinal);
}
