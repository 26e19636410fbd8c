using Engine.Rendering;
using SkiaSharp;

namespace Engine.Painting;

/// <summary>
/// The few large textures on which glyphs, surfaces and pictures lie together, so that a whole screen is drawn in a
/// handful of calls. Quads are good for the frame in which they were written: whatever a frame did not use may
/// lose its place to something new.
/// </summary>
public sealed class Atlas(int pageSize = Atlas.UsualPageSize, int pageLimit = 4)
{
    public const int UsualPageSize = 2048;

    /// <summary>
    /// Pictures higher than this part of a page keep to pages of their own. Each takes a shelf across the page, so a few of them would
    /// scatter the glyphs over several pages, and every other letter would take a call.
    /// </summary>
    private const int LargePart = 12;

    /// <summary>Pixels of height that are small on any page.</summary>
    private const int SmallAnyway = 64;

    private readonly List<Page> _pages = [];
    private readonly List<Stamp> _placed = [];
    private Plain? _plain;
    private Task<Texture>? _spare;
    private long _frame = 1, _sortedFrame;

    /// <summary>Bytes held by all pages.</summary>
    public long Size => _pages.Sum(page => (long)page.Texture.Pixels.Length);

    /// <summary>Beyond the limit there are pages only for frames that show more than the others hold, so those are small.</summary>
    private int NextSize => _pages.Count < pageLimit ? pageSize : pageSize / 2;

    public IEnumerable<Texture> Pages => _pages.Select(page => page.Texture);

    public void NextFrame() => _frame++;

    /// <summary>Writes a plain rectangle in one colour or two.</summary>
    public void Fill(QuadList into, float left, float bottom, float width, float height, Shade shade) =>
        (_plain ??= new Plain(this)).Write(into, left, bottom, width, height, shade);

    /// <summary>
    /// The first write to fresh memory is slow, some frames for a screen's worth of pixels, so it is done ahead. On a thread of its own:
    /// workers that build figures may not come to it for many seconds.
    /// </summary>
    public void PrepareNextPage() => _spare ??= Task.Factory.StartNew(MakeSpare, NextSize, TaskCreationOptions.LongRunning);

    internal bool Provide(Stamp stamp)
    {
        stamp.LastUse = _frame;
        if (stamp.Page != null) return true;
        if (!stamp.CanBePainted) return false;
        Place(stamp);
        Paint(stamp);
        return true;
    }

    private static unsafe void Paint(Stamp stamp)
    {
        var page = stamp.Page!;
        int stride = page.Width * 4;
        fixed (byte* pixels = page.Pixels) stamp.PaintOnPage((nint)(pixels + stamp.Y * stride + stamp.X * 4), stride);
        page.Changed(stamp.Y, stamp.PaintedHeight);
    }

    private void Place(Stamp stamp)
    {
        if (!TryPlace(stamp) && !(_pages.Count >= pageLimit && TryReplace(stamp)))
        {
            _pages.RemoveAll(static page => page.IsEmpty); // or pages would pile up while the window changes its size
            _pages.Add(new Page(TextureFor(stamp), IsLarge(stamp)));
            PrepareNextPage();
            TryPlace(stamp);
        }
        _placed.Add(stamp);
    }

    /// <summary>A picture larger than a page gets one of its own.</summary>
    private Texture TextureFor(Stamp stamp)
    {
        PrepareNextPage();
        var page = _spare!.Result;
        if (stamp.PaintedWidth >= page.Width || stamp.PaintedHeight >= page.Height)
            return new Texture(Math.Max(page.Width, stamp.PaintedWidth + 1), Math.Max(page.Height, stamp.PaintedHeight + 1));
        _spare = null;
        return page;
    }

    private static Texture MakeSpare(object? size)
    {
        var spare = new Texture((int)size!, (int)size);
        Array.Clear(spare.Pixels);
        return spare;
    }

    private bool IsLarge(Stamp stamp) => stamp.PaintedHeight > Math.Max(SmallAnyway, pageSize / LargePart);

    private bool TryPlace(Stamp stamp)
    {
        foreach (var page in _pages)
            if (page.IsForLarge == IsLarge(stamp) && page.TryPlace(stamp)) return true;
        return false;
    }

    /// <summary>
    /// Gives the places of what was not seen for longest to the newcomer, but none that this frame shows, or may show yet and could not
    /// paint at once.
    /// </summary>
    private bool TryReplace(Stamp stamp)
    {
        // Once a frame is enough: what is used afterwards is passed over.
        if (_sortedFrame != _frame) _placed.Sort(static (one, other) => one.LastUse.CompareTo(other.LastUse));
        _sortedFrame = _frame;
        bool isLarge = IsLarge(stamp), placed = false;
        for (int i = 0; i < _placed.Count && !placed; i++)
        {
            var old = _placed[i];
            if (old.LastUse >= (old.IsPaintedAside ? _frame - 1 : _frame) || IsLarge(old) != isLarge) continue;
            var page = _pages.Find(page => page.Texture == old.Page)!;
            page.Free(old);
            placed = page.TryPlace(stamp);
        }
        _placed.RemoveAll(static old => old.Page == null);
        return placed;
    }

    private sealed class Page(Texture texture, bool isForLarge)
    {
        private readonly ShelfPacker _packer = new(texture.Width, texture.Height);

        public bool IsForLarge => isForLarge;

        public bool IsEmpty => _packer.IsEmpty;

        public Texture Texture => texture;

        /// <summary>An empty pixel beside each picture keeps its neighbour out when it is drawn between pixels.</summary>
        public bool TryPlace(Stamp stamp)
        {
            if (!_packer.TryPlace(stamp.PaintedWidth + 1, stamp.PaintedHeight + 1, out int x, out int y)) return false;
            (stamp.Page, stamp.X, stamp.Y) = (Texture, x, y);
            return true;
        }

        /// <summary>Wipes the place, so that the gaps between its next owners are empty.</summary>
        public void Free(Stamp stamp)
        {
            for (int row = stamp.Y; row < stamp.Y + stamp.PaintedHeight; row++)
                Texture.Pixels.AsSpan((row * Texture.Width + stamp.X) * 4, stamp.PaintedWidth * 4).Clear();
            Texture.Changed(stamp.Y, stamp.PaintedHeight); // or the graphics card keeps the old pixels, which bleed into the neighbours
            _packer.Free(stamp.X, stamp.Y, stamp.PaintedWidth + 1);
            stamp.Page = null;
        }
    }

    private sealed class Plain(Atlas atlas) : Stamp(atlas, 3, 3)
    {
        internal override void Paint(SKCanvas canvas) => canvas.Clear(SKColors.White);

        public void Write(QuadList into, float left, float bottom, float width, float height, Shade shade)
        {
            Provide();
            ref var quad = ref Write(into, left, bottom + height, width, height, 1.5f, 1.5f, 0, 0, Rgba.White);
            quad.TopColour = shade.Top.Premultiplied;
            quad.BottomColour = shade.Bottom.Premultiplied;
        }
    }
}
