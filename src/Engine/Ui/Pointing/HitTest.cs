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
        return blocks && parts.HasGraphics && Add(rect);
    }

    private bool Add(UiRect rect)
    {
        if (!rect.Contains(point)) return false;
        var behaviours = rect.Object.BehaviourSpan;
        for (int i = behaviours.Length - 1; i >= 0; i--)
        {
            if (behaviours[i] is not Graphic { TakesPointer: true, Runs: true } graphic) continue;
            hits.Add(new UiHit(graphic));
            if (onlyFirst) return true;
        }
        return false;
    }
}
