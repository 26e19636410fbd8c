using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Scenes;

/// <summary>The loaded scenes. New objects without a parent belong into the active one.</summary>
public sealed class SceneList : IDisposable
{
    private readonly List<Scene> _all = [];

    public IReadOnlyList<Scene> All => _all;
    public Scene? Active { get; private set; }

    /// <summary>Where the authored scenes are.</summary>
    public ContentLibrary? Content { get; set; }

    /// <summary>An empty scene beside those that are loaded. The first one becomes the active one.</summary>
    public Scene Create(string name, Container container)
    {
        var scene = new Scene(name, container);
        _all.Add(scene);
        Active ??= scene;
        return scene;
    }

    /// <summary>An empty scene for what is there as long as the game. It never becomes the active one.</summary>
    public Scene CreateLasting(string name, Container container)
    {
        var scene = new Scene(name, container) { Lasts = true };
        _all.Add(scene);
        return scene;
    }

    /// <summary>
    /// Opens an authored scene beside those that are loaded; several may load at once. Its container stands before its objects are
    /// injected, and all that they prepare is ready before the first of them is created. Takes a frame or more; fails if there is no such
    /// scene.
    /// </summary>
    /// <param name="parent">Serves what the scene's own container does not.</param>
    public async Task<Scene> Load(string name, Container parent)
    {
        if (Content?.TryGet<SceneTemplate>(name, out var template) != true) throw new KeyNotFoundException($"There is no scene '{name}'.");
        await Wait.NextFrame();
        var tree = TreeCopy.Detached(template!.Root);
        var scene = new Scene(name, SceneContainer(template, tree, parent));
        try
        {
            Lifecycle.InjectAll(tree, scene.Container);
            await Task.WhenAll(tree.GetAllBelow<IPrepared>(withInactive: true).Select(part => part.Prepare()));
        }
        catch
        {
            scene.Container.Dispose();
            throw;
        }
        _all.Add(scene);
        Active ??= scene;
        foreach (var root in tree.Children.ToArray()) root.Enter(scene);
        Lifecycle.Wake(scene.Roots.Where(root => root.Active).ToArray());
        return scene;
    }

    public Scene? Find(string name) => _all.Find(scene => scene.Name == name);

    public void Activate(Scene scene) =>
        Active = scene.IsLoaded ? scene : throw new InvalidOperationException($"Scene '{scene.Name}' is not loaded.");

    /// <summary>Destroys everything in it at the end of the frame. Another loaded scene becomes the active one if it was this.</summary>
    public async Task Unload(Scene scene)
    {
        await Wait.EndOfFrame();
        UnloadNow(scene);
    }

    public void UnloadNow(Scene scene)
    {
        if (!_all.Remove(scene)) return;
        foreach (var root in scene.Roots.ToArray()) root.Active = false; // all leave before the first is destroyed
        foreach (var root in scene.Roots.ToArray()) root.DestroyNow();
        scene.IsLoaded = false;
        if (Active == scene) Active = _all.Find(other => !other.Lasts);
        scene.Container.Dispose();
    }

    /// <summary>All of a type in the loaded scenes, in tree order.</summary>
    public List<T> FindAll<T>(bool withInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in _all)
            foreach (var root in scene.Roots) root.GetAllBelow(found, withInactive);
        return found;
    }

    public void Dispose()
    {
        while (_all.Count > 0) UnloadNow(_all[^1]);
    }

    private static Container SceneContainer(SceneTemplate template, SceneObject tree, Container parent) => parent.CreateChild(bind =>
    {
        foreach (var installer in template.Installers.Concat(tree.GetAllBelow<IInstaller>(withInactive: true)))
        {
            parent.Inject(installer);
            installer.Install(bind);
        }
    });
}
