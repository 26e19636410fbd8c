using Engine.Content;

namespace Engine.Ui;

/// <summary>Puts its children on a circle around a point of its rectangle.</summary>
public sealed class RadialLayoutGroup : LayoutGroup
{
    [Authored] private float _distance;

    /// <summary>Angle of the first child in degrees, counted anticlockwise from the right.</summary>
    [Authored(Min = 0, Max = 360)] private float _startAngle;
    [Authored] private SpacingMode _spacingMode;
    [Authored] private SpreadDirection _spacingDirection;

    /// <summary>Degrees between neighbours when they spread.</summary>
    [Authored] private float _spacing;

    /// <summary>Degrees from the first to the last when they fill.</summary>
    [Authored(Min = -360, Max = 360)] private float _fillAngle;

    /// <summary>The middle of the circle, as fractions of the rectangle.</summary>
    [Authored] private Vector2 _centre = new(0.5f, 0.5f);

    public override float GetSize(int axis) => 2 * _distance + _padding.Both(axis);

    protected internal override void Arrange(int axis)
    {
        int count = Items.Count;
        if (axis == 0 || count == 0) return; // both at once
        float step = _spacingMode == SpacingMode.Spread ? _spacing : count > 1 ? _fillAngle / (count - 1) : 0;
        float first = _startAngle;
        if (_spacingMode == SpacingMode.Spread && _spacingDirection != SpreadDirection.Clockwise)
            first -= _spacing * (count - 1) * (_spacingDirection == SpreadDirection.Both ? 0.5f : 1);
        for (int i = 0; i < count; i++)
        {
            var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(first + step * i));
            var item = Items[i];
            item.AnchorMin = item.AnchorMax = item.Pivot = _centre;
            item.AnchoredPosition = _distance * new Vector2(cosine, sine);
            item.Fit(0, LayoutPass.Wanted(item, 0));
            item.Fit(1, LayoutPass.Wanted(item, 1));
        }
    }
}

public enum SpacingMode
{
    /// <summary>A fixed angle between neighbours.</summary>
    Spread,
    /// <summary>A fixed angle between the first and the last.</summary>
    Fill,
}

public enum SpreadDirection { Clockwise, AntiClockwise, Both }
