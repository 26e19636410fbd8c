using Engine.Content;
using Engine.Injection;
using Engine.Loop;

namespace Engine.Objects;

/// <summary>
/// Copies objects with everything below them. References inside the tree lead to the copy's own parts, those to assets and to outside stay.
/// Only authored fields are taken over. When a call returns, the copy is injected, created and enabled, and not yet started.
/// </summary>
public static class TreeCopy
{
    /// <summary>Under the parent with the same local placement, or as a root of the active scene.</summary>
    public static SceneObject Copy(this SceneObject template, SceneObject? parent = null)
    {
        var copy = Detached(template);
        Place(copy, parent);
        return copy;
    }

    public static SceneObject Copy(this SceneObject template, Vector3 position, Quaternion rotation, SceneObject? parent = null)
    {
        var copy = Detached(template);
        copy.Transform.LocalPosition = parent?.Transform.ToLocal(position) ?? position;
        copy.Transform.LocalRotation = parent == null ? rotation : Quaternion.Conjugate(parent.Transform.Rotation) * rotation;
        Place(copy, parent);
        return copy;
    }

    /// <summary>Copies the behaviour's whole object and gives back the same behaviour of the copy.</summary>
    public static T Copy<T>(this T template, SceneObject? parent = null) where T : Behaviour =>
        SameIn(template, template.Object.Copy(parent));

    public static T Copy<T>(this T template, Vector3 position, Quaternion rotation, SceneObject? parent = null) where T : Behaviour =>
        SameIn(template, template.Object.Copy(position, rotation, parent));

    /// <summary>This container serves the copy, whichever scene it comes into.</summary>
    public static T Copy<T>(this T template, SceneObject? parent, Container container) where T : Behaviour
    {
        var copy = Detached(template.Object);
        Lifecycle.InjectAll(copy, container);
        Place(copy, parent);
        return SameIn(template, copy);
    }

    /// <summary>A copy that is in no scene and does not run.</summary>
    internal static SceneObject Detached(SceneObject template)
    {
        var places = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyShape(template, null, places);
        var values = new ValueCopy(places);
        foreach (var (original, copied) in places)
            if (original is Behaviour) values.TakeFields(original, copied);
        return copy;
    }

    private static SceneObject CopyShape(SceneObject source, SceneObject? parent, Dictionary<object, object> places)
    {
        var transform = source.Transform.Copy();
        var copy = parent == null ? new SceneObject(source.Name, transform: transform) : new SceneObject(source.Name, parent, transform);
        copy.Layer = source.Layer;
        copy.Active = source.Active;
        places[source] = copy;
        places[source.Transform] = transform;
        foreach (var behaviour in source.Behaviours)
        {
            var twin = (Behaviour)Activator.CreateInstance(behaviour.GetType(), nonPublic: true)!;
            twin.Enabled = behaviour.Enabled;
            copy.Attach(twin);
            places[behaviour] = twin;
        }
        foreach (var child in source.Children) CopyShape(child, copy, places);
        return copy;
    }

    private static void Place(SceneObject copy, SceneObject? parent)
    {
        if (parent != null) copy.SetParent(parent, keepWorld: false);
        else copy.MoveToScene(GameLoop.Current.Scenes.Active ?? throw new InvalidOperationException("There is no scene for the copy."));
    }

    private static T SameIn<T>(T template, SceneObject copy) where T : Behaviour
    {
        for (int i = 0; i < template.Object.Behaviours.Count; i++)
            if (template.Object.Behaviours[i] == template) return (T)copy.Behaviours[i];
        throw new InvalidOperationException($"'{template.Object}' has lost its {typeof(T).Name}.");
    }
}
