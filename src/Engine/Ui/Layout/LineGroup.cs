using Engine.Content;

namespace Engine.Ui;

/// <summary>Puts its children one behind the other. One that is made to fill its parent takes the room that is left.</summary>
public abstract class LineGroup(int line) : LayoutGroup
{
    /// <summary>Space between two neighbours.</summary>
    [Authored] private float _gap;

    /// <summary>Where the children stand along the line when there is room left.</summary>
    [Authored] private Align _justify;

    /// <summary>Where the children stand across the line.</summary>
    [Authored] private Align _align = Align.Centre;

    /// <summary>Stretches every child across the line, whatever its own size.</summary>
    [Authored] private bool _stretch;

    /// <summary>The room that is left goes between the children.</summary>
    [Authored] private bool _spread;

    private float[] _sizes = [];

    public override float GetSize(int axis)
    {
        float size = 0;
        for (int i = 0; i < Items.Count; i++)
        {
            float wanted = LayoutPass.Wanted(Items[i], axis);
            size = axis == line ? size + wanted : Math.Max(size, wanted);
        }
        return size + _padding.Both(axis) + (axis == line ? Math.Max(0, Items.Count - 1) * _gap : 0);
    }

    protected internal override void Arrange(int axis)
    {
        if (axis == line) ArrangeAlong(axis);
        else ArrangeAcross(axis);
    }

    private void ArrangeAlong(int axis)
    {
        if (Items.Count == 0) return;
        float room = Rect.Size[axis] - _padding.Both(axis), gap = _gap;
        float spare = FindSizes(axis, room - (Items.Count - 1) * _gap), start = 0;
        if (_spread && Items.Count > 1) gap += Math.Max(0, spare) / (Items.Count - 1);
        else start = _justify.Offset(spare);

        float from = axis == 0 ? _padding.Left + start : Rect.Size.Y - _padding.Top - start;
        for (int i = 0; i < Items.Count; i++)
        {
            if (axis == 1) from -= _sizes[i];
            Items[i].LayOut(axis, from, _sizes[i]);
            from += axis == 0 ? _sizes[i] + gap : -gap;
        }
    }

    private void ArrangeAcross(int axis)
    {
        float room = Rect.Size[axis] - _padding.Both(axis);
        for (int i = 0; i < Items.Count; i++)
        {
            var item = Items[i];
            float size = _stretch || item.Stretches(axis) ? room : LayoutPass.Wanted(item, axis);
            if (item.IsAuto(axis)) size = Math.Min(size, room);
            float start = _align.Offset(room - size);
            item.LayOut(axis, _padding.Low(axis) + (axis == 0 ? start : room - size - start), size);
        }
    }

    /// <summary>Shares out what is too much or too little, and tells what remains.</summary>
    private float FindSizes(int axis, float room)
    {
        if (_sizes.Length < Items.Count) _sizes = new float[Math.Max(Items.Count, 2 * _sizes.Length)];
        float spare = room, grow = 0, shrink = 0;
        for (int i = 0; i < Items.Count; i++)
        {
            _sizes[i] = LayoutPass.Wanted(Items[i], axis);
            spare -= _sizes[i];
            grow += LayoutPass.Grow(Items[i], axis);
            shrink += Squeeze(i, axis);
        }
        if (spare > 0 && grow > 0)
        {
            for (int i = 0; i < Items.Count; i++) _sizes[i] += spare * LayoutPass.Grow(Items[i], axis) / grow;
            return 0;
        }
        if (spare >= 0 || shrink <= 0) return spare;
        float part = Math.Min(1, -spare / shrink);
        for (int i = 0; i < Items.Count; i++) _sizes[i] -= part * Squeeze(i, axis);
        return Math.Min(0, spare + shrink);
    }

    private float Squeeze(int item, int axis) =>
        Items[item].Parts.Item is { } asks && asks.MinSize[axis] >= 0 ? Math.Max(0, _sizes[item] - asks.MinSize[axis]) : 0;
}

/// <summary>Its children stand side by side, from the left.</summary>
public sealed class Row() : LineGroup(0);

/// <summary>Its children stand below each other.</summary>
public sealed class Column() : LineGroup(1);
