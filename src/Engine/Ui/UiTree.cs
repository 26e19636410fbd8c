using System.Runtime.InteropServices;

namespace Engine.Ui;

/// <summary>A rectangle of a canvas, with what has to be known of it in each frame.</summary>
internal struct UiNode
{
    public UiRect Rect;
    public UiParts Parts;

    /// <summary>Place of the one that it lies in, -1 for the canvas itself.</summary>
    public int Above;

    /// <summary>The place behind the last one that lies in it.</summary>
    public int End;
}

/// <summary>
/// All active rectangles of a canvas in the order of drawing. Layout, pointer and drawing go through them for every picture, so they lie
/// side by side in memory. They are listed anew after something came, went, or was switched.
/// </summary>
internal sealed class UiTree(UiRect top)
{
    private readonly List<UiNode> _nodes = [];
    private readonly List<(UiRect Rect, bool IsPlaced)> _laidOut = [];

    public ReadOnlySpan<UiNode> Nodes
    {
        get
        {
            if (!top.IsListed) List();
            return CollectionsMarshal.AsSpan(_nodes);
        }
    }

    /// <summary>
    /// Those that have a layout or may follow their content, parents first, and whether a layout places them. The others need nothing.
    /// </summary>
    public ReadOnlySpan<(UiRect Rect, bool IsPlaced)> LaidOut
    {
        get
        {
            if (!top.IsListed) List();
            return CollectionsMarshal.AsSpan(_laidOut);
        }
    }

    private void List()
    {
        _nodes.Clear();
        _laidOut.Clear();
        Add(top, above: -1, isPlaced: true);
    }

    private void Add(UiRect rect, int above, bool isPlaced)
    {
        int place = _nodes.Count;
        _nodes.Add(new UiNode { Rect = rect, Parts = rect.Parts, Above = above });
        rect.IsListed = true;
        var layout = rect.Parts.Layout;
        layout?.FindItems();
        if (layout != null || (!isPlaced && (rect.AutoWidth || rect.AutoHeight))) _laidOut.Add((rect, isPlaced));
        foreach (var child in rect.Object.ChildSpan)
            if (child.Active && child.Transform is UiRect { StandsAlone: false } below)
                Add(below, place, layout != null && below.Parts.Item is not { Free: true });
        CollectionsMarshal.AsSpan(_nodes)[place].End = _nodes.Count;
    }
}
