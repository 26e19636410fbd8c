using SkiaSharp;

namespace Engine.Painting.Surfaces;

/// <summary>A painted surface of one height, which serves any width where only its middle grows.</summary>
public sealed class Surface : Stamp
{
    private readonly SurfaceStyle _style;
    private readonly StateStyle _states;
    private readonly SurfaceState _state;
    private readonly SurfaceSize _size;

    internal Surface(Atlas atlas, SurfaceStyle style, StateStyle states, SurfaceState state, SurfaceSize size)
        : base(atlas, size.Width + 2 * size.Pad, size.Height + size.Pad + size.PadBelow) =>
        (_style, _states, _state, _size) = (style, states, state, size);

    /// <summary>Written in this one's place while a worker paints it. Without one it is painted when it is first written.</summary>
    internal Surface? Substitute { get; init; }

    internal override bool CanBePainted => Substitute == null || Prepare().IsCompleted;

    /// <summary>From the rectangle's upper edge to the face, on whose middle a label stands.</summary>
    public int FaceTop => _size.Drop + _size.Line;

    /// <summary>From the face to the rectangle's lower edge.</summary>
    public int FaceBottom => _size.Lip + _size.Line;

    /// <summary>Writes the surface so that its rectangle starts at a place; edge and shadow reach beyond it.</summary>
    public void Write(QuadList into, float left, float bottom, float width)
    {
        if (!Provide())
        {
            Substitute!.Write(into, left, bottom, width);
            return;
        }
        float top = bottom + _size.Height + _size.AddedHeight + _size.Pad;
        left -= _size.Pad;
        if (!_size.IsStretched)
        {
            WriteColumn(into, left, top, PaintedWidth, 0, PaintedWidth);
            return;
        }
        int end = _size.Pad + _size.End;
        float middle = width - 2 * _size.End;
        WriteColumn(into, left, top, end, 0, end);
        WriteColumn(into, left + end, top, middle, end + 0.5f, 0);
        WriteColumn(into, left + end + middle, top, end, end + 1, end);
    }

    internal override void Paint(SKCanvas canvas)
    {
        if (_style.Open != Sides.None) canvas.ClipRect(Visible());
        canvas.Translate(_size.Pad, _size.Pad);
        new SurfacePicture(canvas, _style, _states, _state, _size).Paint();
    }

    private void WriteColumn(QuadList into, float left, float top, float width, float fromX, float fromWidth)
    {
        int added = _size.AddedHeight, upper = added == 0 ? PaintedHeight : PaintedHeight / 2, lower = PaintedHeight - upper;
        Write(into, left, top, width, upper, fromX, 0, fromWidth, upper, Rgba.White);
        if (added == 0) return;
        Write(into, left, top - upper, width, added, fromX, upper, fromWidth, 0, Rgba.White);
        Write(into, left, top - upper - added, width, lower, fromX, upper, fromWidth, lower, Rgba.White);
    }

    private SKRect Visible()
    {
        var box = new SKRect(0, 0, PaintedWidth, PaintedHeight);
        if (_style.Open.HasFlag(Sides.Left)) box.Left = _size.Pad;
        if (_style.Open.HasFlag(Sides.Top)) box.Top = _size.Pad;
        if (_style.Open.HasFlag(Sides.Right)) box.Right -= _size.Pad;
        if (_style.Open.HasFlag(Sides.Bottom)) box.Bottom -= _size.PadBelow;
        return box;
    }
}
