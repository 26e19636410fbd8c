using Engine.Injection;

namespace Engine.Scenes;

/// <summary>The loaded scenes. New objects without a parent belong into the active one.</summary>
public sealed class SceneList : IDisposable
{
    private readonly List<Scene> _all = [];

    public IReadOnlyList<Scene> All => _all;
    public Scene? Active { get; private set; }

    /// <summary>An empty scene beside those that are loaded. The first one becomes the active one.</summary>
    public Scene Create(string name, Container container)
    {
        var scene = new Scene(name, container);
        _all.Add(scene);
        Active ??= scene;
        return scene;
    }

    public Scene? Find(string name) => _all.Find(scene => scene.Name == name);

    public void Activate(Scene scene) => Active = scene.IsLoaded ? scene : throw new InvalidOperationException($"Scene '{scene.Name}' is not loaded.");

    /// <summary>Destroys everything in it. Another loaded scene becomes the active one if it was this.</summary>
    public void Unload(Scene scene)
    {
        if (!_all.Remove(scene)) return;
        foreach (var root in scene.Roots.ToArray()) root.Active = false; // all leave before the first is destroyed
        foreach (var root in scene.Roots.ToArray()) root.DestroyNow();
        scene.IsLoaded = false;
        if (Active == scene) Active = _all.FirstOrDefault();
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
        while (_all.Count > 0) Unload(_all[^1]);
    }
}
