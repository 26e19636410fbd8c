using System.Runtime.InteropServices;
using Engine.Painting;

namespace Engine.Rendering;

/// <summary>
/// The interface of one frame in the order of painting: quads, and stages with a camera of their own between them.
/// Clipping happens here, so a whole screen needs a draw call only where the texture changes.
/// </summary>
public sealed class DrawList
{
    private static readonly Area Everything = new(float.MinValue, float.MinValue, float.MaxValue, float.MaxValue);

    private readonly List<DrawBatch> _batches = [];
    private readonly Stack<Area> _clips = new();
    private DrawCorner[] _corners = new DrawCorner[6 * 1024];
    private int _count;

    public ReadOnlySpan<DrawBatch> Batches => CollectionsMarshal.AsSpan(_batches);

    /// <summary>Three for every triangle.</summary>
    public ReadOnlySpan<DrawCorner> Corners => _corners.AsSpan(0, _count);

    /// <summary>What lies outside is cut away.</summary>
    public Area Clip { get; private set; } = Everything;

    /// <summary>Something hides the whole screen, and with it the world.</summary>
    public bool IsCovered { get; private set; }

    /// <summary>How much was written so far.</summary>
    public (int Batches, int Corners) Length => (_batches.Count, _count);

    public void Clear()
    {
        IsCovered = false;
        _batches.Clear();
        _clips.Clear();
        _count = 0;
        Clip = Everything;
    }

    /// <summary>
    /// Forgets what was written so far, because the next thing hides the whole screen.
    /// Stages stay in the list with nothing visible, so that their meshes are on the graphics card when they are seen again.
    /// </summary>
    public void Cover()
    {
        IsCovered = true;
        _batches.RemoveAll(static batch => batch.View == null);
        foreach (ref var batch in CollectionsMarshal.AsSpan(_batches)) batch = new DrawBatch(null, 0, 0, batch.View);
        _count = 0;
    }

    /// <summary>Forgets what was written since the list had this length.</summary>
    public void CutTo((int Batches, int Corners) length)
    {
        CollectionsMarshal.SetCount(_batches, length.Batches);
        _count = length.Corners;
        if (_batches.Count == 0) return;
        ref var last = ref CollectionsMarshal.AsSpan(_batches)[^1];
        if (last.Texture != null) last.CornerCount = _count - last.FirstCorner;
    }

    /// <summary>Cuts what follows to this area too, until <see cref="PopClip"/>.</summary>
    /// <param name="replaces">The earlier cuts do not hold meanwhile.</param>
    public void PushClip(in Area area, bool replaces = false)
    {
        _clips.Push(Clip);
        Clip = replaces ? area : Clip.Shared(area);
    }

    public void PopClip() => Clip = _clips.Pop();

    /// <summary>As it is. Most of the screen is written so, and lies wholly inside the clip.</summary>
    public void Add(in Quad quad)
    {
        if (quad.Left < Clip.Left || quad.Right > Clip.Right || quad.Bottom < Clip.Bottom || quad.Top > Clip.Top)
        {
            Add(quad, Matrix3x2.Identity, Rgba.White);
            return;
        }
        var room = MakeRoom(quad.Page, 6);
        room[0] = room[3] = new DrawCorner(new(quad.Left, quad.Bottom), new(quad.U0, quad.V1), quad.BottomColour);
        room[1] = new DrawCorner(new(quad.Right, quad.Bottom), new(quad.U1, quad.V1), quad.BottomColour);
        room[2] = room[4] = new DrawCorner(new(quad.Right, quad.Top), new(quad.U1, quad.V0), quad.TopColour);
        room[5] = new DrawCorner(new(quad.Left, quad.Top), new(quad.U0, quad.V0), quad.TopColour);
    }

    /// <param name="placement">Takes the quad's own pixels to those of the screen.</param>
    /// <param name="tint">Premultiplied; white leaves the quad as it is.</param>
    public void Add(in Quad quad, in Matrix3x2 placement, Rgba tint)
    {
        var (top, bottom) = tint == Rgba.White ? (quad.TopColour, quad.BottomColour) : (quad.TopColour * tint, quad.BottomColour * tint);
        Span<DrawCorner> corners = stackalloc DrawCorner[8]; // four, and one more for every side of the clip
        corners[0] = new DrawCorner(Vector2.Transform(new(quad.Left, quad.Bottom), placement), new(quad.U0, quad.V1), bottom);
        corners[1] = new DrawCorner(Vector2.Transform(new(quad.Right, quad.Bottom), placement), new(quad.U1, quad.V1), bottom);
        corners[2] = new DrawCorner(Vector2.Transform(new(quad.Right, quad.Top), placement), new(quad.U1, quad.V0), top);
        corners[3] = new DrawCorner(Vector2.Transform(new(quad.Left, quad.Top), placement), new(quad.U0, quad.V0), top);
        Add(quad.Page, corners, 4);
    }

    /// <summary>A convex piece of a texture.</summary>
    /// <param name="corners">Has room for four more than there are.</param>
    public void Add(Texture texture, Span<DrawCorner> corners, int count)
    {
        if (!IsInside(corners[..count])) count = Polygon.Cut(corners, count, Clip);
        if (count >= 3) Append(texture, corners[..count]);
    }

    /// <summary>
    /// Shows a stage in a part of the screen; its camera's viewport is set to that part. Without a sky, what was painted before shines
    /// through.
    /// </summary>
    public void Add(StageView view, in Area place)
    {
        view.Camera.Viewport = place;
        var visible = place.Shared(Clip);
        if (!visible.IsEmpty) _batches.Add(new DrawBatch(null, _count, 0, view, visible));
    }

    private bool IsInside(ReadOnlySpan<DrawCorner> corners)
    {
        foreach (ref readonly var corner in corners)
        {
            var (x, y) = (corner.Position.X, corner.Position.Y);
            if (x < Clip.Left || x > Clip.Right || y < Clip.Bottom || y > Clip.Top) return false;
        }
        return true;
    }

    private void Append(Texture texture, ReadOnlySpan<DrawCorner> polygon)
    {
        var room = MakeRoom(texture, (polygon.Length - 2) * 3);
        for (int i = 2; i < polygon.Length; i++, room = room[3..]) (room[0], room[1], room[2]) = (polygon[0], polygon[i - 1], polygon[i]);
    }

    private Span<DrawCorner> MakeRoom(Texture texture, int added)
    {
        if (_count + added > _corners.Length) Array.Resize(ref _corners, _corners.Length * 2);
        var batches = CollectionsMarshal.AsSpan(_batches);
        if (batches.Length > 0 && batches[^1].Texture == texture) batches[^1].CornerCount += added;
        else _batches.Add(new DrawBatch(texture, _count, added));
        _count += added;
        return _corners.AsSpan(_count - added, added);
    }
}
