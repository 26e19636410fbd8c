using Engine.Content;
using Engine.Objects;

namespace Engine.Ui;

/// <summary>
/// The place of a piece of interface. Its four edges hold on to fractions of the parent's rectangle (the anchors) and follow when that
/// grows. World places are pixels from the bottom left, y up; an object's own space begins at its pivot.
/// </summary>
public sealed class UiRect : Transform, IWrittenAs<UiRect, string>
{
    private const float LeastArea = 1e-6f;

    private Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f);
    private Vector2 _anchoredPosition, _sizeDelta, _size;

    // What others than a layout asked for, and what a layout gave last.
    private Vector2 _wantedSpan, _wantedSize, _laidStart = new(float.NaN), _laidSize;

    private UiParts _parts;
    private bool _knowsParts;

    /// <summary>Fractions of the parent that the lower left corner holds on to.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set
        {
            Change(ref _anchorMin, value);
            _wantedSpan = _anchorMax - _anchorMin;
        }
    }

    /// <summary>Fractions of the parent that the upper right corner holds on to.</summary>
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set
        {
            Change(ref _anchorMax, value);
            _wantedSpan = _anchorMax - _anchorMin;
        }
    }

    /// <summary>The fraction of the own rectangle that stands at the position, and about which it turns, grows and shrinks.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>The pivot's position, measured from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set => Change(ref _anchoredPosition, value);
    }

    /// <summary>How much larger this is than the space between the anchors; the size itself where both anchors are one point.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set
        {
            if (value.X != _sizeDelta.X) (AutoWidth, _wantedSize.X) = (false, value.X);
            if (value.Y != _sizeDelta.Y) (AutoHeight, _wantedSize.Y) = (false, value.Y);
            Change(ref _sizeDelta, value);
        }
    }

    /// <summary>
    /// The width follows from what is inside: a text, a picture, a row of children. Without any of these this is as wide as its parent.
    /// So it is until somebody writes a size.
    /// </summary>
    public bool AutoWidth { get; set; } = true;
    public bool AutoHeight { get; set; } = true;

    /// <summary>In units of the parent. Writing it leaves the anchors and moves the edges away from the pivot.</summary>
    public Vector2 Size
    {
        get
        {
            _ = World; // brings the stored size up to date too
            return _size;
        }
        set => SizeDelta = value - (_anchorMax - _anchorMin) * ParentSize;
    }

    public float Width => Size.X;
    public float Height => Size.Y;

    /// <summary>The lower left corner in the own space.</summary>
    public Vector2 LocalMin => -_pivot * Size;

    /// <summary>The middle in the world, wherever the pivot is.</summary>
    public Vector3 Centre => ToWorld(new Vector3((new Vector2(0.5f) - _pivot) * Size, 0));

    /// <summary>Follows from anchors and anchored position, and writing it moves the latter.</summary>
    public override Vector3 LocalPosition
    {
        get
        {
            var parent = Parent as UiRect;
            var parentSize = parent?.Size ?? Vector2.Zero;
            _size = (_anchorMax - _anchorMin) * parentSize + _sizeDelta;
            return new Vector3(Origin(parent, parentSize) + _anchoredPosition, base.LocalPosition.Z);
        }
        set
        {
            var parent = Parent as UiRect;
            _anchoredPosition = new Vector2(value.X, value.Y) - Origin(parent, parent?.Size ?? Vector2.Zero);
            base.LocalPosition = value;
        }
    }

    /// <summary>False when the rectangle is scaled down to nothing.</summary>
    internal bool HasArea
    {
        get
        {
            ref readonly var world = ref World;
            return MathF.Abs(world.M11 * world.M22 - world.M12 * world.M21) > LeastArea;
        }
    }

    private Vector2 ParentSize => (Parent as UiRect)?.Size ?? Vector2.Zero;

    /// <summary>Writes the corners in the world: bottom left, top left, top right, bottom right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var world = World;
        var min = LocalMin;
        var max = min + _size;
        corners[0] = Vector3.Transform(new Vector3(min, 0), world);
        corners[1] = Vector3.Transform(new Vector3(min.X, max.Y, 0), world);
        corners[2] = Vector3.Transform(new Vector3(max, 0), world);
        corners[3] = Vector3.Transform(new Vector3(max.X, min.Y, 0), world);
    }

    /// <summary>
    /// Where the pivot stands on the screen. It is put on whole pixels, or the parts of something that moves would tremble against each
    /// other.
    /// </summary>
    public Vector2 ScreenPosition
    {
        get => new(Position.X, Position.Y);
        set => Position = new Vector3(MathF.Round(value.X), MathF.Round(value.Y), 0);
    }

    /// <summary>A point of the screen in the own space.</summary>
    public Vector2 FromScreen(Vector2 screenPoint)
    {
        var local = ToLocal(new Vector3(screenPoint, 0));
        return new Vector2(local.X, local.Y);
    }

    /// <summary>Whether a point of the screen lies inside, also when this is turned.</summary>
    public bool Contains(Vector2 screenPoint)
    {
        // Asked of everything on the screen in each frame, so the flat part of the matrix is inverted by hand.
        ref readonly var world = ref World;
        float area = world.M11 * world.M22 - world.M12 * world.M21;
        if (MathF.Abs(area) <= LeastArea) return false;
        var (x, y, size) = (screenPoint.X - world.M41, screenPoint.Y - world.M42, _size);
        var inside = new Vector2(x * world.M22 - y * world.M21, y * world.M11 - x * world.M12) / area + _pivot * size;
        return inside.X >= 0 && inside.Y >= 0 && inside.X < size.X && inside.Y < size.Y;
    }

    /// <summary>Covers the parent, with its edges this far inside.</summary>
    public void Fill(float margin = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new Vector2(-2 * margin);
        AnchoredPosition = Vector2.Zero;
    }

    internal ref readonly UiParts Parts
    {
        get
        {
            if (!_knowsParts) _parts.Find(Object);
            _knowsParts = true;
            return ref _parts;
        }
    }

    /// <summary>Stands in the <see cref="UiTree"/> of its canvas as it is, and so does everything below.</summary>
    internal bool IsListed { get; set; }

    protected internal override void OnBehaviourSwitched()
    {
        _knowsParts = false;
        OnChildrenChanged();
    }

    protected internal override void OnChildrenChanged()
    {
        for (var at = this; at is { IsListed: true }; at = at.Parent as UiRect) at.IsListed = false;
    }

    /// <summary>What stretches with its parent does not ask its content for a size.</summary>
    internal bool IsAuto(int axis) => (axis == 0 ? AutoWidth : AutoHeight) && _wantedSpan[axis] == 0;

    /// <summary>The size that others than a layout gave it last.</summary>
    internal float WantedSize(int axis) => _wantedSize[axis];

    /// <summary>Was made to stretch with its parent, before a layout took it over.</summary>
    internal bool Stretches(int axis) => _wantedSpan[axis] > 0;

    /// <summary>Sets the size alone, and stays automatic.</summary>
    internal void Fit(int axis, float size)
    {
        var delta = _sizeDelta;
        delta[axis] = size - (_anchorMax[axis] - _anchorMin[axis]) * ParentSize[axis];
        Change(ref _sizeDelta, delta);
    }

    /// <summary>
    /// Places one axis at a distance from the parent's left or lower edge. The same place again changes nothing,
    /// so that motion on top of it is left alone.
    /// </summary>
    internal void LayOut(int axis, float start, float size)
    {
        if (_laidStart[axis] == start && _laidSize[axis] == size) return;
        (_laidStart[axis], _laidSize[axis]) = (start, size);
        var (min, max, delta, position) = (_anchorMin, _anchorMax, _sizeDelta, _anchoredPosition);
        (min[axis], max[axis], delta[axis], position[axis]) = (0, 0, size, start + _pivot[axis] * size);
        Change(ref _anchorMin, min);
        Change(ref _anchorMax, max);
        Change(ref _sizeDelta, delta);
        Change(ref _anchoredPosition, position);
    }

    /// <summary>Reads the form used in content files, which `UiPlacement` describes.</summary>
    public static UiRect FromWritten(string written)
    {
        var rect = new UiRect();
        UiPlacement.Read(written, rect);
        return rect;
    }

    /// <summary>3D things below a piece of interface stand in a world of their own, not among pixels.</summary>
    protected override bool Carries(Transform child) => child is UiRect;

    protected internal override Transform Copy()
    {
        var copy = new UiRect();
        copy.TakeFrom(this);
        (copy._anchorMin, copy._anchorMax, copy._pivot) = (_anchorMin, _anchorMax, _pivot);
        (copy._anchoredPosition, copy._sizeDelta) = (_anchoredPosition, _sizeDelta);
        (copy._wantedSpan, copy._wantedSize) = (_wantedSpan, _wantedSize);
        (copy.AutoWidth, copy.AutoHeight) = (AutoWidth, AutoHeight);
        return copy;
    }

    /// <summary>The point in the parent's own space from which the anchored position counts.</summary>
    private Vector2 Origin(UiRect? parent, Vector2 parentSize) =>
        ((_anchorMin + (_anchorMax - _anchorMin) * _pivot) - (parent?._pivot ?? Vector2.Zero)) * parentSize;

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        if (Object != null) Outdate();
    }
}
