namespace Engine.Ui;

/// <summary>Finds what lies under a point, the topmost first.</summary>
internal readonly ref struct HitTest(Vector2 point, List<UiHit> hits, bool onlyFirst)
{
    /// <summary>Returns true when enough is found.</summary>
    public bool Visit(UiRect rect, bool blocks)
    {
        ref readonly var parts = ref rect.Parts;
        if (parts.Group is { Runs: true } group) blocks = (blocks || group.IgnoresParents) && group.BlocksPointer;
        if (parts.Mask is not { Runs: true } || rect.Contains(point))
        {
            var children = rect.Object.ChildSpan;
            for (int i = children.Length - 1; i >= 0; i--)
                if (children[i].ActiveInScene && children[i].Transform is UiRect { StandsAlone: false } below && Visit(below, blocks))
                    return true;
        }
        return blocks && parts.Graphics != null && rect.Contains(point) && Add(parts.Graphics);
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
