namespace Engine.Ui;

/// <summary>
/// Brings a tree of rectangles up to date: all widths from the top down, then all heights, which may depend on them.
/// It runs for every picture and writes only what differs, so no text or size has to report its changes.
/// </summary>
internal static class LayoutPass
{
    public static void Run(UiTree tree)
    {
        for (int axis = 0; axis < 2; axis++)
            foreach (var (rect, isPlaced) in tree.LaidOut) LayOut(rect, axis, isPlaced);
    }

    /// <summary>The size that something asks for.</summary>
    public static float Wanted(UiRect rect, int axis)
    {
        var item = rect.Parts.Item;
        float size = item != null && item.Size[axis] >= 0 ? item.Size[axis]
            : rect.Stretches(axis) ? 0
            : !rect.IsAuto(axis) ? rect.WantedSize(axis)
            : rect.Parts.Content?.GetSize(axis) ?? 0;
        if (item == null) return size;
        if (axis == 0 && item.MaxWidth >= 0) size = Math.Min(size, item.MaxWidth);
        return Math.Max(size, item.MinSize[axis]);
    }

    /// <summary>Its share of the room that is left over.</summary>
    public static float Grow(UiRect rect, int axis)
    {
        float own = rect.Parts.Item?.Grow ?? 0;
        return own > 0 ? own : rect.Stretches(axis) ? 1 : 0;
    }

    /// <param name="isPlaced">By the layout in which it stands.</param>
    private static void LayOut(UiRect rect, int axis, bool isPlaced)
    {
        if (!isPlaced && rect.IsAuto(axis))
        {
            bool hasOwn = rect.Parts.Content != null || rect.Parts.Item != null;
            rect.Fit(axis, hasOwn || rect.Parent is not UiRect parent ? Wanted(rect, axis) : parent.Size[axis]);
        }
        rect.Parts.Layout?.Arrange(axis);
    }
}
