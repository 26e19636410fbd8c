/*
 * Sits between the game and ContentCatalogue: it checks a reference, holds it in the catalogue,
 * loads it, and remembers the result so that ReleaseAsset or UnloadScene can get from the object
 * back to its reference. _held lists the references that this service holds in the catalogue, once
 * each however often they are loaded; _loaded leads from an asset, copy or scene to its reference.
 * Copies of templates are remembered without a lasting hold. Dispose drops the holds that are
 * left.
 */
using Engine.Content;
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Scenes;
using Engine.Streams;
using R3;
using Talvik.Backend;
using Talvik.Common.Services;

namespace Talvik.Delivery;

/// <summary>
/// Loads what is delivered apart from the program, once for all who want it, and gives it back when nobody needs it any more.
/// </summary>
public sealed class AssetDeliveryService : IDisposable
{
    private readonly ContentCatalogue _catalogue;
    /// <summary>
    /// Compared by identity, so that two objects which call themselves equal are still released one
    /// by one.
    /// </summary>
    private readonly Dictionary<object, ContentReference> _loaded = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<ContentReference> _held = [];
    private readonly CurrentValue<bool> _deliveryInitialised = new(false);
    private readonly IDisposable _environment;

    public AssetDeliveryService(ContentCatalogue catalogue, ServerEnvironmentService serverEnvironmentService)
    {
        _catalogue = catalogue;
        _environment = serverEnvironmentService.ObserveConfig.Subscribe(environment =>
        {
            if (environment != null) SetSource(environment);
        });
    }

    public enum LoadSceneMode { Single, Additive }

    /// <summary>Which container serves the scene when its own does not.</summary>
    public enum LoadSceneRelationship
    {
        /// <summary>The project's container.</summary>
        None,

        /// <summary>The parent of the active scene's container.</summary>
        Child,

        /// <summary>The grandparent of the active scene's container.</summary>
        Sibling,
    }

    /// <summary>Whether it is known where downloads come from.</summary>
    public Observable<bool> ObserveDeliveryInitialised => _deliveryInitialised;

    public async Task<T?> LoadAssetAsync<T>(ContentReference? reference) where T : Asset
    {
        if (reference is not { } wanted || !_catalogue.Has(wanted))
        {
            Log.Warning($"Invalid asset reference {reference}");
            return null;
        }
        // Must come before Load, which finds the catalogue's entry only for a held key.
        Hold(wanted);
        try
        {
            var asset = (T)await _catalogue.Load(wanted);
            // While the hold lasts, a repeated load brings the same object, and Add would throw on
            // it.
            _loaded.TryAdd(asset, wanted);
            return asset;
        }
        catch
        {
            if (!_loaded.ContainsValue(wanted)) LetGo(wanted); // an earlier load still needs it
            throw;
        }
    }

    /// <param name="instantiateInWorldSpace">Keeps the authored position in the world, wherever the parent is.</param>
    public async Task<SceneObject?> InstantiateObjectAsync(ContentReference reference, SceneObject? parent,
        bool instantiateInWorldSpace = false)
    {
        if (!_catalogue.Has(reference)) return null;
        var template = await LoadTemplate(reference);
        if (!instantiateInWorldSpace) return Remember(template.Copy(parent), reference);
        var copy = template.Copy();
        copy.SetParent(parent, keepWorld: true);
        return Remember(copy, reference);
    }

    public async Task<SceneObject?> InstantiateObjectAsync(ContentReference reference, Vector3 position, Quaternion rotation,
        SceneObject? parent) =>
        _catalogue.Has(reference) ? Remember((await LoadTemplate(reference)).Copy(position, rotation, parent), reference) : null;

    /// <summary>Loads a scene beside the others; in single mode those are unloaded first.</summary>
    public async Task<SceneLoadResult> LoadSceneAsync(ContentReference reference, LoadSceneMode loadSceneMode,
        LoadSceneRelationship loadSceneRelationship)
    {
        if (!_catalogue.Has(reference)) return new SceneLoadResult(false, null);
        Hold(reference);
        try
        {
            // Found before any scene goes, since the answer depends on the active scene's
            // container.
            var parent = FindParent(loadSceneRelationship);
            var scenes = GameLoop.Current.Scenes;
            if (loadSceneMode == LoadSceneMode.Single)
                foreach (var scene in scenes.All.Where(scene => !scene.Lasts).ToArray()) await scenes.Unload(scene);
            return new SceneLoadResult(true, Remember(await scenes.Load(reference.Key, parent), reference));
        }
        catch
        {
            LetGo(reference);
            throw;
        }
    }

    /// <summary>
    /// Also unloads a scene that was not loaded here, and then has no hold to drop. The hold goes
    /// last, so it still stands if the unloading throws.
    /// </summary>
    public async Task UnloadScene(Scene sceneInstance)
    {
        await GameLoop.Current.Scenes.Unload(sceneInstance);
        if (_loaded.Remove(sceneInstance, out var reference)) LetGo(reference);
    }

    /// <summary>Takes back an asset, or destroys an object, that came from here.</summary>
    public void ReleaseAsset(object asset)
    {
        if (!_loaded.Remove(asset, out var reference))
        {
            Log.Error($"Trying to release unknown asset {asset}");
            return;
        }
        // A copy has no hold to give back, since LoadTemplate dropped it once the template was
        // there.
        if (asset is SceneObject instance) instance.Destroy();
        else LetGo(reference);
    }

    public void Dispose()
    {
        _environment.Dispose();
        foreach (var reference in _held.ToArray()) LetGo(reference);
        _loaded.Clear();
    }

    /// <summary>
    /// With the active container directly under the project's, Child gives the project's. Where the
    /// chain of parents ends too early, the project's container steps in.
    /// </summary>
    private static Container FindParent(LoadSceneRelationship relationship)
    {
        var project = InjectionUtils.ProjectContainer;
        var behindActive = InjectionUtils.GetContainer().Parent;
        return relationship switch
        {
            LoadSceneRelationship.Child => behindActive ?? project,
            LoadSceneRelationship.Sibling => behindActive?.Parent ?? project,
            _ => project,
        };
    }

    /// <summary>
    /// Goes to the catalogue directly and not through _held, because this hold has to last only for
    /// the load; the finally drops it after a failure too. A reference to anything but a Template
    /// throws at the cast.
    /// </summary>
    private async Task<SceneObject> LoadTemplate(ContentReference reference)
    {
        _catalogue.Hold(reference);
        try
        {
            return ((Template)await _catalogue.Load(reference)).Root;
        }
        finally
        {
            _catalogue.LetGo(reference);
        }
    }

    private T Remember<T>(T loaded, ContentReference reference) where T : class
    {
        _loaded.Add(loaded, reference);
        return loaded;
    }

    /// <summary>
    /// Only the first call for a reference reaches the catalogue, so a single LetGo undoes any
    /// number of loads.
    /// </summary>
    private void Hold(ContentReference reference)
    {
        if (_held.Add(reference)) Log.Info($"{reference} {_catalogue.Hold(reference)}");
    }

    /// <summary>
    /// A reference that is not held is passed over, because the catalogue would throw on an unknown
    /// key or take away another service's hold.
    /// </summary>
    private void LetGo(ContentReference reference)
    {
        if (!_held.Remove(reference)) return;
        int left = _catalogue.LetGo(reference);
        Log.Info($"{reference} {left}");
        if (left == 0) Log.Info("Unloading asset");
    }

    private void SetSource(ServerEnvironment environment)
    {
        string version = typeof(AssetDeliveryService).Assembly.GetName().Version!.ToString(3);
        // Each dot becomes a zero, so version 1.4.2 gives the badge 10402. Source is set before
        // the flag, so whoever waits for the flag finds it there.
        _catalogue.Source = new ContentSource(environment.Name, environment.ContentBucketsConfig?.Android, version.Replace('.', '0'));
        _deliveryInitialised.Value = true;
    }
}

/// <param name="Loaded">False when there is no such scene.</param>
public readonly record struct SceneLoadResult(bool Loaded, Scene? SceneInstance);
