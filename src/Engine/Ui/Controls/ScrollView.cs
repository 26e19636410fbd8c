using Engine.Content;
using Engine.Loop;

namespace Engine.Ui;

/// <summary>Shows a part of something larger, which is dragged or moved by the wheel until its end is reached.</summary>
public class ScrollView : UiBehaviour, IDragged, IScrolled
{
    /// <summary>Units for each notch of the wheel.</summary>
    private const float WheelStep = 90;

    /// <summary>The way left shrinks to a third in this time.</summary>
    private const float GlideTime = 0.06f;

    [Authored(Required = true)] private UiRect _content = null!;

    /// <summary>The rectangle through which the content is seen. Left out, it is the content's parent.</summary>
    [Authored] private UiRect? _viewport;
    [Authored] private bool _horizontal;
    [Authored] private bool _vertical = true;

    /// <summary>Shows a thin bar at its edge while there is more than can be seen.</summary>
    [Authored] private bool _showsBar = true;

    /// <summary>A row that is narrower than its view stands in the middle instead of on the left.</summary>
    [Authored] private bool _centresShortRow;

    private Vector2 _glide, _knownSize = new(-1);

    public UiRect Content => _content;
    public UiRect Viewport => _viewport ?? (UiRect)_content.Parent!;
    public bool Horizontal => _horizontal;
    public bool Vertical => _vertical;

    /// <summary>The player is dragging it.</summary>
    public bool Dragging { get; private set; }

    internal bool ShowsBar => _showsBar;

    /// <summary>The part of the content that is in view, as fractions from its left or lower end. None if all of it is.</summary>
    internal (int Axis, float From, float To)? Seen
    {
        get
        {
            int axis = CanMove(1) ? 1 : 0;
            if (!CanMove(axis)) return null;
            float size = _content.Size[axis], from = Math.Clamp(Possible(new Vector2(size))[axis], 0, size - Viewport.Size[axis]);
            return (axis, from / size, (from + Viewport.Size[axis]) / size);
        }
    }

    /// <summary>Brings a piece of the content to the middle, as far as the ends allow.</summary>
    public void Show(UiRect child, bool instant = false) => Glide(WayTo(child, Vector2.Zero), instant);

    /// <summary>Moves the content by a way in units. It never leaves a gap at an end; what is too short stays at the start.</summary>
    public void Move(Vector2 way)
    {
        var change = Possible(way);
        if (change != Vector2.Zero) _content.AnchoredPosition += change;
    }

    /// <summary>How far the content has to move to bring a child to the middle, or this many units beside it.</summary>
    protected Vector2 WayTo(UiRect child, Vector2 offset)
    {
        GameUi.Current.LayOut();
        _glide = Vector2.Zero;
        var way = Viewport.ToLocal(Viewport.Centre) - Viewport.ToLocal(child.Centre);
        return Possible(new Vector2(way.X, way.Y) + offset);
    }

    /// <summary>As much of a way as the ends allow.</summary>
    private Vector2 Possible(Vector2 way)
    {
        var viewport = Viewport;
        var corner = viewport.ToLocal(_content.ToWorld(new Vector3(_content.LocalMin, 0)));
        var from = new Vector2(corner.X, corner.Y) - viewport.LocalMin;
        var change = Vector2.Zero;
        for (int axis = 0; axis < 2; axis++)
        {
            if (!(axis == 0 ? _horizontal : _vertical)) continue;
            float room = viewport.Size[axis] - _content.Size[axis];
            float rest = axis == 1 ? room : _centresShortRow ? room / 2 : 0;
            float to = room > 0 ? rest : Math.Clamp(from[axis] + way[axis], room, 0);
            change[axis] = to - from[axis];
        }
        return change;
    }

    public bool WantsDrag(Vector2 way)
    {
        bool across = MathF.Abs(way.X) > MathF.Abs(way.Y);
        return CanMove(across ? 0 : 1) || (_horizontal && _vertical && CanMove(across ? 1 : 0));
    }

    public virtual void OnDragStart(PointerPress press)
    {
        Dragging = true;
        _glide = Vector2.Zero;
        Move((press.Position - press.PressPosition) / Scale);
    }

    public virtual void OnDrag(PointerPress press) => Move(press.Delta / Scale);

    public virtual void OnDragEnd(PointerPress press) => Dragging = false;

    /// <summary>A wheel that turns one way moves also what can only go the other.</summary>
    public virtual bool OnScroll(Vector2 notches)
    {
        var way = CanMove(1) ? new Vector2(notches.X, -notches.Y) : new Vector2(notches.X + notches.Y, 0);
        if (!CanMove(0) && !CanMove(1)) return false;
        Glide(_glide + way * WheelStep, instant: false);
        return true;
    }

    protected internal override void OnLateFrame()
    {
        if (_glide != Vector2.Zero)
        {
            var step = _glide.LengthSquared() < 1 ? _glide : _glide * (1 - MathF.Exp(-GameTime.RealDelta / GlideTime));
            _glide -= step;
            Move(step);
        }
        if (_content.Size + Viewport.Size == _knownSize) return;
        GameUi.Current.LayOut(); // before its first layout the content has no size, and would lose its authored offset
        _knownSize = _content.Size + Viewport.Size;
        Move(Vector2.Zero); // it may have become shorter
    }

    protected internal override void OnDisabled()
    {
        Dragging = false;
        _glide = Vector2.Zero;
    }

    private float Scale => Math.Max(0.01f, Viewport.WorldScale);

    private void Glide(Vector2 way, bool instant)
    {
        _glide = instant ? Vector2.Zero : way;
        if (instant) Move(way);
    }

    private bool CanMove(int axis) => (axis == 0 ? _horizontal : _vertical) && _content.Size[axis] > Viewport.Size[axis] + 0.5f;
}
