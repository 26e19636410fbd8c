using Engine.Content;
using Engine.Objects;

namespace Talvik.UI;

/// <summary>
/// Draws a list, a child for each item. Children placed by hand are used first; those that a shorter list leaves over are hidden
/// and wait for a longer one.
/// </summary>
public abstract class ViewModelPool<T> : AbstractViewModel<List<T>>
{
    /// <summary>Copied when there are more items than children. Without it the rest is not shown.</summary>
    [Authored] private AbstractViewModel<T>? _childTemplate;

    /// <summary>Where the children are.</summary>
    [Authored] private SceneObject? _layout;

    private readonly List<AbstractViewModel<T>> _spawnedChildren = [];
    private bool _poolInitialised;

    public AbstractViewModel<T>? GetSpawnedChildByIndex(int index) => index < _spawnedChildren.Count ? _spawnedChildren[index] : null;

    protected override void OnModelChanged()
    {
        if (_layout == null) return;
        if (!_poolInitialised) AdoptChildren(_layout);
        var items = Model!;
        while (_childTemplate != null && _spawnedChildren.Count < items.Count) _spawnedChildren.Add(_childTemplate.Copy(_layout));
        for (int i = 0; i < _spawnedChildren.Count; i++)
        {
            var child = _spawnedChildren[i];
            child.Object.Active = i < items.Count;
            if (i < items.Count) child.Model = items[i];
        }
    }

    private void AdoptChildren(SceneObject layout)
    {
        _poolInitialised = true;
        foreach (var child in layout.Children)
            if (child.Get<AbstractViewModel<T>>() is { } found) _spawnedChildren.Add(found);
    }
}
