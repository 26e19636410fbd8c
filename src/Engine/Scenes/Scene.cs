using Engine.Injection;
using Engine.Objects;

namespace Engine.Scenes;

/// <summary>A loaded place or screen set: its root objects, and the container that serves them.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> _roots = [];

    internal Scene(string name, Container container)
    {
        Name = name;
        Container = container;
    }

    public string Name { get; }
    public Container Container { get; }
    public IReadOnlyList<SceneObject> Roots => _roots;
    public bool IsLoaded { get; internal set; } = true;

    /// <summary>There as long as the game, and never the active scene.</summary>
    public bool Lasts { get; internal init; }

    /// <summary>The first in tree order.</summary>
    public T? Find<T>(bool withInactive = false) where T : class
    {
        foreach (var root in _roots)
            if ((withInactive || root.Active) && root.GetBelow<T>(withInactive) is { } found) return found;
        return null;
    }

    /// <summary>The object at a path of names that begins with a root.</summary>
    public SceneObject? Find(string path)
    {
        string[] parts = path.Split('/', 2);
        foreach (var root in _roots)
            if (root.Name == parts[0] && (parts.Length == 1 ? root : root.Find(parts[1])) is { } found) return found;
        return null;
    }

    internal void AddRoot(SceneObject root)
    {
        if (_roots.PlaceOf(root) < 0) _roots.Add(root);
    }

    internal void RemoveRoot(SceneObject root) => _roots.StrikeOff(root);
}
