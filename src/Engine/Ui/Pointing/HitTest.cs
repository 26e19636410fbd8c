namespace Engine.Ui;

/// <summary>Finds what lies under a point, the topmost first.</summary>
internal readonly ref struct HitTest(Vector2 point, List<UiHit> hits, bool onlyFirst)
{
    /// <summary>Returns true when enough is found.</summary>
    public bool Visit(ReadOnlySpan<UiNode> canvas)
    {
        for (int place = canvas.Length - 1; place >= 0; place--)
        {
            ref readonly var node = ref canvas[place];
            if (node.Parts.Graphics is { } graphics && node.Rect.Contains(point) && IsOpen(canvas, place) && Add(graphics)) return true;
        }
        return false;
    }

    /// <summary>No mask above cuts the point away, and no group lets the pointer through.</summary>
    private bool IsOpen(ReadOnlySpan<UiNode> canvas, int place)
    {
        for (int at = place; at >= 0; at = canvas[at].Above)
        {
            ref readonly var parts = ref canvas[at].Parts;
            if (parts.Mask != null && at != place && !canvas[at].Rect.Contains(point)) return false;
            if (parts.Group is { BlocksPointer: false }) return false;
        }
        return true;
    }

    private bool Add(Graphic[] graphics)
    {
        for (int i = graphics.Length - 1; i >= 0; i--)
        {
            if (!graphics[i].TakesPointer) continue;
            hits.Add(new UiHit(graphics[i]));
            if (onlyFirst) return true;
        }
        return false;
    }
}
