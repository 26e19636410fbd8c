using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Engine.Content.Loading;

namespace Engine.Content;

/// <summary>All authored data of the game, complete and without mistakes.</summary>
public sealed class ContentLibrary
{
    private readonly SortedDictionary<string, Asset> _assets;
    private readonly ContentSources _sources;

    internal ContentLibrary(ContentSources sources)
    {
        _sources = sources;
        _assets = new SortedDictionary<string, Asset>(sources.Assets, StringComparer.Ordinal);
    }

    /// <summary>Reads every file below the folder. A `ContentException` tells all mistakes at once.</summary>
    /// <param name="code">Where the classes are that the files name; the engine's own are always known.</param>
    /// <param name="formats">For files that are no JSON assets. Other files are left alone.</param>
    /// <param name="names">What authored texts may name besides scenes, controls and what the assets declare.</param>
    /// <param name="needed">Work that the formats, the names and the look of fields rely on, and that may still be going on.</param>
    /// <param name="checksAll">
    /// Not needed for files in which no mistake was found before. Trees, which are most of the work, then wait until somebody asks for
    /// them.
    /// </param>
    public static ContentLibrary Load(string folder, IEnumerable<Assembly>? code = null, IEnumerable<IContentFormat>? formats = null,
        IEnumerable<(NameKind, string)>? names = null, Task? needed = null, bool checksAll = true) =>
        new ContentLoader(folder, formats ?? []).Load(code ?? [], names ?? [], needed ?? Task.CompletedTask, checksAll);

    /// <summary>
    /// New assets for another game, made of what was read and checked before. Trees are most of the work, and most are never seen in a
    /// game, so each is built when somebody first asks for it.
    /// </summary>
    public ContentLibrary LinkAnew(IEnumerable<IContentFormat> formats) => new ContentLoader(_sources.Folder, formats).LinkAnew(_sources);

    /// <summary>The asset of this name, which has to exist.</summary>
    public T Get<T>(string name) where T : Asset =>
        TryGet<T>(name, out var asset) ? asset : throw new KeyNotFoundException($"There is no {typeof(T).Name} '{name}'.");

    public bool TryGet<T>(string name, [NotNullWhen(true)] out T? asset) where T : Asset
    {
        asset = (_assets.GetValueOrDefault(name) ?? _sources.FindInner(name)) as T;
        return asset != null;
    }

    /// <summary>
    /// So that no scene opens later for it when its turn comes. What its objects copy is small, and made when it is first asked for.
    /// </summary>
    public void BuildScenes()
    {
        foreach (var scene in All<SceneTemplate>()) scene.Build();
    }

    /// <summary>All assets of a kind in the order of their names, without those that are written inside others.</summary>
    public IEnumerable<T> All<T>() => _assets.Values.OfType<T>();
}
