using Engine.Content;

namespace Engine.Ui;

/// <summary>Places the active children of its object, and knows how much room they need.</summary>
public abstract class LayoutGroup : UiBehaviour, IHasSize
{
    [Authored] private protected Edges _padding;

    private readonly List<UiRect> _items = [];

    /// <summary>The children that take part, in order.</summary>
    protected IReadOnlyList<UiRect> Items => _items;

    public abstract float GetSize(int axis);

    /// <summary>Places the items on one axis; the width of all is known before the heights are asked for.</summary>
    protected internal abstract void Arrange(int axis);

    internal void FindItems()
    {
        _items.Clear();
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
            if (children[i].Active && children[i].Transform is UiRect { Parts.Item: not { Free: true } } rect) _items.Add(rect);
    }
}
