using Engine.Content.Forms;
using Engine.Content.Source;
using Engine.Objects;

namespace Engine.Content.Loading;

/// <summary>The behaviours of an asset's trees. They are made empty, and filled when everything that they may refer to is there.</summary>
internal sealed class TreeParts
{
    private readonly List<(SceneObject On, string Name, object Part, SourceValue Fields, string[] Path)> _all = [];
    private int _filled;
    private SceneObject? _on;

    /// <param name="name">As it is written: its kind, and perhaps a word that tells it from others.</param>
    /// <param name="path">Where it stands in the asset.</param>
    public void Add(SceneObject on, string name, object part, SourceValue fields, string[] path) =>
        _all.Add((on, name, part, fields, path));

    /// <summary>Trees that are written inside of what is filled join the row.</summary>
    public void Fill(FormIndex forms, Reading reading)
    {
        for (; _filled < _all.Count; _filled++)
        {
            var (on, _, part, fields, path) = _all[_filled];
            _on = on;
            reading.At(path, () =>
                forms.Fields(part.GetType()).Fill(part, fields, reading, part is Behaviour ? static name => name == "enabled" : null));
        }
        _on = null;
    }

    /// <summary>The object at a path from the one whose behaviour is filled.</summary>
    public SceneObject? FindObject(string path)
    {
        string names = path.Split(':')[0];
        return _on?.Find(names == "." ? "" : names);
    }

    public object? Find(Type wanted, string path)
    {
        if (FindObject(path) is not { } on) return null;
        int word = path.IndexOf(':', StringComparison.Ordinal);
        return word < 0
            ? Of(on, wanted)
            : _all.Find(part => part.On == on && part.Name.EndsWith(path[word..], StringComparison.Ordinal)).Part;
    }

    /// <summary>How the behaviour that is filled could write the objects of its tree, nearest first.</summary>
    public IEnumerable<string> Paths()
    {
        string up = "";
        for (var at = _on; at != null; at = at.Parent)
        {
            foreach (string path in PathsBelow(at, up)) yield return path;
            up += "../";
        }
    }

    /// <summary>The object itself, or the first thing on it that fits.</summary>
    public static object? Of(SceneObject on, Type wanted)
    {
        if (wanted == typeof(SceneObject)) return on;
        if (wanted.IsInstanceOfType(on.Transform)) return on.Transform;
        foreach (var behaviour in on.Behaviours)
            if (wanted.IsInstanceOfType(behaviour)) return behaviour;
        return null;
    }

    private static IEnumerable<string> PathsBelow(SceneObject at, string start) =>
        at.Children.SelectMany(child => PathsBelow(child, $"{start}{child.Name}/").Prepend(start + child.Name));
}
