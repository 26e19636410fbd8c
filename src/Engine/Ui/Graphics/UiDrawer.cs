/*
 * Walks each canvas's flat array of nodes depth first and turns what it meets into clipped, tinted
 * quads, lowest canvas first, so that later things lie over earlier ones. Visit hands a copy of
 * Above down the tree, which gathers fading, usability, the nearest control and the shift of
 * pressed buttons. For each node the graphics come first, then the children inside the mask's
 * clip, then the scroll bar. Graphics paint into one shared quad list, which is placed and copied
 * into the draw list before the next one paints. Draw sets the list, canvas and scale that the
 * other methods read from fields.
 */
using Engine.Painting;
using Engine.Painting.Surfaces;
using Engine.Rendering;

namespace Engine.Ui;

/// <summary>Writes everything that can be seen of the canvases into a list for the graphics card. Once warm it allocates nothing.</summary>
internal sealed class UiDrawer(PaintBox box)
{
    /// <summary>Units by which shadows, edges and letters may reach out of their rectangle.</summary>
    private const float Beyond = 40;

    /// <summary>
    /// Scratch space for one graphic or scroll bar at a time: cleared before painting, and emptied
    /// into the draw list before anything else paints.
    /// </summary>
    private readonly QuadList _quads = new();
    private DrawList _list = null!;
    private Canvas? _canvas, _cover;
    private float _canvasScale;

    /// <param name="first">The lowest canvas that is written.</param>
    /// <returns>The canvas that hides all below it, if there is one.</returns>
    public Canvas? Draw(List<Canvas> canvases, int first, DrawList list)
    {
        (_list, _cover) = (list, null);
        box.Atlas.NextFrame();
        list.PushClip(GameScreen.Area);
        for (int i = first; i < canvases.Count; i++)
        {
            (_canvas, _canvasScale) = (canvases[i], canvases[i].ScaleFactor);
            Visit(_canvas.Tree.Nodes, 0, new Above { Alpha = 1, IsUsable = true });
        }
        list.PopClip();
        return _cover;
    }

    /// <summary>
    /// A node's descendants follow it directly in the array, up to but not including its End. Above
    /// comes by value, so what a node changes reaches its descendants but not its siblings.
    /// </summary>
    private void Visit(ReadOnlySpan<UiNode> canvas, int place, Above above)
    {
        ref readonly var node = ref canvas[place];
        ref readonly var parts = ref node.Parts;
        if (parts.Group is { } group)
        {
            // Nested groups multiply: 0.5 inside 0.5 leaves 0.25. This must precede Enter, which
            // reads IsUsable to find the control's state.
            above.Alpha *= group.Alpha;
            above.IsUsable &= group.Interactable;
        }
        // Returning here, or for want of area below, skips the whole subtree and not just this
        // node.
        if (above.Alpha <= 0.002f) return;
        if (parts.Control is { } control) above.Enter(control);
        if (parts.ShowsItself && !node.Rect.HasArea) return;
        if (parts.Graphics != null) DrawGraphics(parts.Graphics, node.Rect, ref above);

        bool cuts = parts.Mask != null;
        if (cuts)
        {
            // Taken before the push, since afterwards the clip is already the hole. An inner mask
            // replaces the value for its own descendants.
            above.AroundMask = _list.Clip;
            _list.PushClip(ScreenArea(node.Rect, above.Shift));
        }
        // Stepping to a child's End lands on its next sibling; the recursion deals with what lies
        // between.
        for (int below = place + 1; below < node.End; below = canvas[below].End) Visit(canvas, below, above);
        if (cuts) _list.PopClip();
        // Drawn after the pop, so the bar lies over the children and its own node's mask does not
        // cut it.
        if (parts.Scroll is { ShowsBar: true } scroll) DrawScrollBar(scroll, above);
    }

    /// <summary>A thin bar at the lower or right edge tells that a list goes on, and how much of it is seen.</summary>
    private void DrawScrollBar(ScrollView scroll, in Above above)
    {
        const float Thickness = 8, Inset = 3, Shortest = 32;
        if (scroll.Seen is not var (axis, from, to) || box.Look.TrySurface("scroll-bar") is not { } style) return;
        var view = ScreenArea(scroll.Viewport, above.Shift);
        float inset = Inset * _canvasScale, thickness = MathF.Round(Thickness * _canvasScale);
        float track = (axis == 0 ? view.Width : view.Height) - 8 * inset;
        // At scale 1 a view 424 high has a track of 400, with 12 free at each end. Seeing 0.25 to
        // 0.75 gives a length of 200 and a start of 12 + 200 * 0.25 / 0.5 = 112. Dividing by the
        // unseen part lets the bar reach the track's end exactly, even when Shortest has
        // lengthened it.
        float length = MathF.Round(Math.Max(Shortest * _canvasScale, track * (to - from)));
        float start = 4 * inset + (track - length) * from / (1 - (to - from));
        var (left, bottom, width, height) = axis == 0
            ? (view.Left + start, view.Bottom + inset, length, thickness)
            : (view.Right - inset - thickness, view.Bottom + start, thickness, length);
        _quads.Clear();
        box.Surfaces.Get(style, (int)width, (int)height, _canvasScale).Write(_quads, MathF.Round(left), MathF.Round(bottom), width);
        foreach (ref readonly var quad in _quads.Span) _list.Add(quad, Matrix3x2.Identity, Rgba.White * above.Alpha);
    }

    /// <summary>Draws in the four strips between the nearest mask and what is seen around it.</summary>
    private void DrawOutsideMask(Graphic graphic, UiRect rect, in Above above, in Area around)
    {
        var hole = _list.Clip;
        // The lower and upper strips take the full width and the side strips only the hole's
        // height, so none overlap and a translucent veil is not painted twice at the corners.
        foreach (var strip in (ReadOnlySpan<Area>)[
            around with { Top = hole.Bottom }, around with { Bottom = hole.Top },
            hole with { Left = around.Left, Right = hole.Left }, hole with { Left = hole.Right, Right = around.Right }])
        {
            // The strip lies outside the present clip, so it has to replace that clip instead of
            // narrowing it.
            _list.PushClip(strip, replaces: true);
            if (!strip.IsEmpty) Draw(graphic, rect, above);
            _list.PopClip();
        }
    }

    private void DrawGraphics(Graphic[] graphics, UiRect rect, ref Above above)
    {
        var area = ScreenArea(rect, above.Shift).Shared(_list.Clip);
        float beyond = Beyond * _canvasScale;
        // A rectangle beside the clip gives crossed edges, and the gap decides: at scale 1, one
        // ending 30 pixels short of the clip is still drawn, one ending 50 short is not. Only this
        // node's graphics are skipped; children are still visited.
        if (area.Right + beyond < area.Left || area.Top + beyond < area.Bottom) return;
        foreach (var graphic in graphics)
        {
            if (graphic is InverseMaskedImage && above.AroundMask is { } around) DrawOutsideMask(graphic, rect, above, around);
            else Draw(graphic, rect, above);
            // What stands on a button stands on the middle of its face, and goes down with it.
            if (above.Control?.Object == rect.Object && graphic is Image image)
                above.Shift.Y += image.FaceShift(above.Press) * _canvasScale;
        }
    }

    private void Draw(Graphic graphic, UiRect rect, in Above above)
    {
        if (graphic.IsClear) return;
        if (graphic is ModelView view)
        {
            // Models cannot fade with their screen, so they come and go half way.
            if (above.Alpha >= 0.5f) view.Draw(_list, ScreenArea(rect, above.Shift));
            return;
        }
        var image = graphic as Image;
        ref readonly var world = ref rect.World;
        var size = rect.Size;
        var corner = rect.ToWorld(new Vector3(rect.LocalMin, 0));
        var from = new Vector2(corner.X, corner.Y) + above.Shift;
        float real = rect.WorldScale;
        float scale = graphic.PaintScale(real, _canvasScale);
        var spot = new PaintSpot(box, _quads, Vector2.Zero, size * scale, scale) { IsGrey = above.State == SurfaceState.Disabled };
        // Control is inherited, so this comparison keeps state and press to graphics on the
        // control's own object, besides images that ask for them. IsGrey reaches every graphic
        // below a disabled control.
        if (above.Control?.Object == rect.Object || image is { ShowsState: true })
            spot = spot with { State = above.State, Press = above.Press };

        _quads.Clear();
        var placement = Matrix3x2.Identity;
        if (scale == real && world.M12 == 0 && world.M11 > 0 && world.M22 == world.M11)
        {
            // On whole pixels, so that edges are crisp and neighbours meet.
            var low = new Vector2(MathF.Round(from.X), MathF.Round(from.Y));
            // Rounds the far edge, not the size: from 10.4 with a width of 20.3 it spans 10 to 31,
            // and a neighbour starting at 30.7 also begins at 31.
            var high = new Vector2(MathF.Round(from.X + size.X * real), MathF.Round(from.Y + size.Y * real));
            graphic.Paint(spot with { Corner = low, Size = high - low });
        }
        else
        {
            // The graphic painted from a zero corner at its own scale; this brings the quads back
            // to units, then turns, stretches and moves them.
            placement = Matrix3x2.CreateScale(1 / scale) * new Matrix3x2(world.M11, world.M12, world.M21, world.M22, from.X, from.Y);
            graphic.Paint(spot);
        }
        // Has to run before this image's quads are added, so that they come after the cover. A
        // later cover overwrites _cover, so the topmost canvas is returned.
        if (above.Alpha >= 1 && world.M12 == 0 && _quads.Count > 0 && image is { IsOpaque: true } && FillsScreen(rect))
        {
            _list.Cover();
            _cover = _canvas;
        }
        var tint = Rgba.White * above.Alpha;
        bool isInPlace = placement.IsIdentity;
        // Pieces are cut before the placement is applied, so the middle must be in the coordinates
        // that the quads were painted in.
        var middle = (isInPlace ? from : Vector2.Zero) + size * scale / 2;
        bool isGradient = graphic is GradientFill;
        var cake = image is { GoesRound: true } ? image : null;
        foreach (ref readonly var quad in _quads.Span)
        {
            if (isGradient) QuadPieces.Add(_list, quad, placement, tint, across: true);
            else if (cake != null) QuadPieces.AddCake(_list, quad, placement, tint, middle, cake.FillAmount);
            else if (isInPlace && tint == Rgba.White) _list.Add(quad);
            else _list.Add(quad, placement, tint);
        }
    }

    /// <summary>
    /// Sharing with the clip means that an image cut by a smaller mask does not count.
    /// </summary>
    private bool FillsScreen(UiRect rect) =>
        ScreenArea(rect, Vector2.Zero).Shared(_list.Clip) == GameScreen.Area;

    /// <summary>The upright area that holds the whole rectangle.</summary>
    private static Area ScreenArea(UiRect rect, Vector2 shift)
    {
        ref readonly var world = ref rect.World;
        var size = rect.Size;
        // The two sides as vectors on the screen; their negative parts extend the low corner,
        // their positive parts the high one. A 100 by 50 rectangle turned a quarter left has sides
        // (0, 100) and (-50, 0), so it spans 50 to the left and 100 up.
        var (along, up) = (new Vector2(world.M11, world.M12) * size.X, new Vector2(world.M21, world.M22) * size.Y);
        var corner = rect.ToWorld(new Vector3(rect.LocalMin, 0));
        var from = new Vector2(corner.X, corner.Y) + shift;
        var low = from + Vector2.Min(along, Vector2.Zero) + Vector2.Min(up, Vector2.Zero);
        var high = from + Vector2.Max(along, Vector2.Zero) + Vector2.Max(up, Vector2.Zero);
        return new Area(MathF.Round(low.X), MathF.Round(low.Y), MathF.Round(high.X), MathF.Round(high.Y));
    }

    /// <summary>What an object takes over from those above it.</summary>
    private struct Above
    {
        public float Alpha, Press;
        public bool IsUsable;
        public Vector2 Shift;

        /// <summary>What could be seen before the nearest mask cut it.</summary>
        public Area? AroundMask;
        public Control? Control;
        public SurfaceState State;

        /// <summary>
        /// An inner control takes the place of the outer one for everything below it. Its own
        /// Interactable is not written into IsUsable, so only groups disable the controls beneath
        /// them.
        /// </summary>
        public void Enter(Control control)
        {
            Control = control;
            State = control.Look(IsUsable && control.Interactable);
            Press = control.Depth;
        }
    }
}
