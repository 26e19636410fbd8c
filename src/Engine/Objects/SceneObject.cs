using System.Runtime.InteropServices;
using Engine.Loop;
using Engine.Scenes;

namespace Engine.Objects;

/// <summary>A thing in a scene: a name, a place, a parent and children, and behaviours that make it do something.</summary>
public sealed class SceneObject
{
    private static int _lastId;

    private readonly List<SceneObject> _children = [];
    private readonly List<Behaviour> _behaviours = [];
    private bool _active = true;

    /// <summary>A root object of the scene. One without a scene never runs: it serves as a template for copies.</summary>
    public SceneObject(string name, Scene? scene = null, Transform? transform = null)
    {
        Name = name;
        Transform = transform ?? new Transform();
        Transform.Object = this;
        Scene = scene;
        if (scene == null) return;
        scene.AddRoot(this);
        ActiveInScene = true;
    }

    public SceneObject(string name, SceneObject parent, Transform? transform = null) : this(name, (Scene?)null, transform) =>
        SetParent(parent, keepWorld: false);

    public string Name { get; set; }
    public int Id { get; } = Interlocked.Increment(ref _lastId); // templates are made on several workers

    /// <summary>0 to 31. Cameras, rays and contacts choose by it.</summary>
    public int Layer { get; set; }

    public Transform Transform { get; }
    public Scene? Scene { get; private set; }
    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => _children;
    public IReadOnlyList<Behaviour> Behaviours => _behaviours;
    public bool IsDestroyed { get; internal set; }

    // The same for what is walked through several times a frame, as the whole interface is, while nothing changes: much faster.
    internal ReadOnlySpan<SceneObject> ChildSpan => CollectionsMarshal.AsSpan(_children);
    internal ReadOnlySpan<Behaviour> BehaviourSpan => CollectionsMarshal.AsSpan(_behaviours);

    /// <summary>The object's own switch. It counts only while everything above is active too.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || IsDestroyed) return;
            _active = value;
            Parent?.Transform.OnChildrenChanged();
            if (Parent?.ActiveInScene ?? Scene != null) Lifecycle.Switch(this, value);
        }
    }

    /// <summary>In a scene, and active together with everything above.</summary>
    public bool ActiveInScene { get; internal set; }

    /// <summary>Adds a behaviour: injected, created and, on an active object, enabled when the call returns.</summary>
    public T Add<T>() where T : Behaviour, new() => (T)Add(new T());

    public Behaviour Add(Behaviour behaviour)
    {
        Attach(behaviour);
        Lifecycle.Join(behaviour);
        return behaviour;
    }

    /// <summary>The first behaviour of this type, by class or interface.</summary>
    public T? Get<T>() where T : class
    {
        for (int i = 0; i < _behaviours.Count; i++)
            if (_behaviours[i] is T found && !_behaviours[i].IsDestroyed) return found;
        return null;
    }

    /// <summary>The first in this object or below, in tree order.</summary>
    public T? GetBelow<T>(bool withInactive = false) where T : class
    {
        if (!withInactive && !ActiveInScene && Scene != null) return null;
        if (Get<T>() is { } own) return own;
        for (int i = 0; i < _children.Count; i++)
            if ((withInactive || _children[i]._active) && _children[i].GetBelow<T>(withInactive) is { } found) return found;
        return null;
    }

    /// <summary>The nearest in this object or above.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Adds all in this object and below to the list, in tree order.</summary>
    public void GetAllBelow<T>(List<T> into, bool withInactive = false) where T : class
    {
        if (!withInactive && !_active) return;
        for (int i = 0; i < _behaviours.Count; i++)
            if (_behaviours[i] is T found && !_behaviours[i].IsDestroyed) into.Add(found);
        for (int i = 0; i < _children.Count; i++) _children[i].GetAllBelow(into, withInactive);
    }

    public List<T> GetAllBelow<T>(bool withInactive = false) where T : class
    {
        var found = new List<T>();
        GetAllBelow(found, withInactive);
        return found;
    }

    /// <summary>True also for the object itself.</summary>
    public bool IsBelow(SceneObject other)
    {
        for (var at = this; at != null; at = at.Parent)
            if (at == other) return true;
        return false;
    }

    /// <summary>The object at a path of names such as "panel/close"; an empty path is this one.</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (string name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            at = name == ".." ? at.Parent : at._children.Find(child => child.Name == name);
            if (at == null) return null;
        }
        return at;
    }

    /// <param name="keepWorld">Stays where it is in the world; otherwise it keeps its place in relation to the parent.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (parent?.IsBelow(this) == true) throw new InvalidOperationException($"'{Name}' cannot hang below itself.");
        var (position, rotation) = keepWorld ? (Transform.Position, Transform.Rotation) : default;
        bool wasActive = ActiveInScene;
        var scene = parent != null ? parent.Scene : Scene;

        Detach();
        Parent = parent;
        if (parent != null) parent.Insert(this, parent._children.Count);
        else scene?.AddRoot(this);
        MoveTo(scene);

        Transform.Outdate();
        if (keepWorld) (Transform.Position, Transform.Rotation) = (position, rotation);
        FollowParent(wasActive);
    }

    /// <summary>Becomes a root of the scene.</summary>
    public void MoveToScene(Scene scene)
    {
        bool wasActive = ActiveInScene;
        Enter(scene);
        FollowParent(wasActive);
    }

    /// <summary>Its place among its siblings. Interface is drawn in this order, later ones on top.</summary>
    public int Order
    {
        get => Parent?._children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null) return;
            Parent._children.Remove(this);
            Parent.Insert(this, Math.Clamp(value, 0, Parent._children.Count));
            Parent.Transform.Outdate();
        }
    }

    /// <summary>Takes effect at the end of the frame.</summary>
    public void Destroy() => Lifecycle.DestroyLater(this);

    /// <summary>Takes effect after seconds of game time.</summary>
    public void Destroy(float after) => Lifecycle.DestroyAfter(this, after).Detach();

    /// <summary>Takes effect inside the call, for those whose leaving others must hear at once.</summary>
    public void DestroyNow() => Lifecycle.DestroyNow(this);

    public override string ToString() => Parent == null ? Name : $"{Parent}/{Name}";

    /// <summary>Becomes a root of the scene and is not woken.</summary>
    internal void Enter(Scene scene)
    {
        Detach();
        Parent = null;
        MoveTo(scene);
        scene.AddRoot(this);
        Transform.Outdate();
    }

    internal void Attach(Behaviour behaviour)
    {
        behaviour.Attach(this);
        _behaviours.Add(behaviour);
    }

    internal void Detach()
    {
        if (Parent == null)
        {
            Scene?.RemoveRoot(this);
            return;
        }
        Parent._children.Remove(this);
        Parent.Transform.OnChildrenChanged();
    }

    private void Insert(SceneObject child, int place)
    {
        _children.Insert(place, child);
        Transform.OnChildrenChanged();
    }

    private void FollowParent(bool wasActive)
    {
        if (Scene != null) Lifecycle.InjectAll(this);
        bool active = _active && (Parent?.ActiveInScene ?? Scene != null);
        if (active != wasActive) Lifecycle.Switch(this, active);
    }

    private void MoveTo(Scene? scene)
    {
        if (Scene == scene) return;
        Scene = scene;
        foreach (var child in _children) child.MoveTo(scene);
    }
}
