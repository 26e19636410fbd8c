using Engine.Content;
using Engine.Objects;

namespace Talvik.UI;

/// <summary>Draws a list, a child for each item, as <see cref="ViewList{T}"/> does.</summary>
public abstract class ViewModelPool<T> : AbstractViewModel<List<T>>
{
    /// <summary>Copied when there are more items than children. Without it the rest is not shown.</summary>
    [Authored] private AbstractViewModel<T>? _childTemplate;

    /// <summary>The object under which the children lie.</summary>
    [Authored] private SceneObject? _layout;

    private readonly ViewList<T> _spawnedChildren = new();

    public AbstractViewModel<T>? GetSpawnedChildByIndex(int index) => _spawnedChildren.Views.ElementAtOrDefault(index);

    protected override void OnModelChanged()
    {
        if (_layout != null) _spawnedChildren.Show(Model!, _childTemplate, _layout);
    }
}
