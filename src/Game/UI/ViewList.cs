using Engine.Objects;

namespace Talvik.UI;

/// <summary>
/// The views of a list, one for each item. Children placed by hand are used first; those that a shorter list leaves over are hidden
/// and wait for a longer one.
/// </summary>
public sealed class ViewList<T>
{
    private readonly List<AbstractViewModel<T>> _views = [];
    private bool _hasAdopted;

    /// <summary>All views, also the hidden ones.</summary>
    public IReadOnlyList<AbstractViewModel<T>> Views => _views;

    /// <param name="template">Copied when there are more items than views. Without it the rest is not shown.</param>
    public void Show(IReadOnlyList<T> items, AbstractViewModel<T>? template, SceneObject parent)
    {
        if (!_hasAdopted)
            _views.AddRange(parent.Children.Select(child => child.Get<AbstractViewModel<T>>()).OfType<AbstractViewModel<T>>());
        _hasAdopted = true;
        while (template != null && _views.Count < items.Count) _views.Add(template.Copy(parent));
        for (int i = 0; i < _views.Count; i++)
        {
            _views[i].Object.Active = i < items.Count;
            if (i < items.Count) _views[i].Model = items[i];
        }
    }
}
