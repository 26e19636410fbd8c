/*
 * Divides the page into shelves that lie end to end in order of Y and together fill its height.
 * TryPlace picks a shelf, splits it if it is empty, and takes a gap from it. Free gives the gap
 * back and joins empty neighbours, so a page with nothing left on it is one empty shelf again,
 * which is what IsEmpty looks for.
 */
namespace Engine.Painting;

/// <summary>Finds room for rectangles on a page, in shelves of like height, and takes it back piece by piece.</summary>
internal sealed class ShelfPacker(int width, int height)
{
    private readonly List<Shelf> _shelves = [new Shelf(0, height, width)];

    public bool IsEmpty => _shelves is [{ IsEmpty: true }];

    public bool TryPlace(int width, int height, out int x, out int y)
    {
        (x, y) = (0, 0);
        if (FindShelf(width, height) is not { } shelf) return false;
        if (shelf.IsEmpty) Split(shelf, height);
        x = shelf.Take(width);
        y = shelf.Y;
        return true;
    }

    /// <summary>
    /// Wants the x, y and width of an earlier TryPlace: y must be the start of a shelf, or the
    /// index is -1 and the lookup throws.
    /// </summary>
    public void Free(int x, int y, int width)
    {
        int at = _shelves.FindIndex(shelf => shelf.Y == y);
        _shelves[at].GiveBack(x, width);
        if (!_shelves[at].IsEmpty) return;
        // The next shelf is joined first, since joining the previous one would shift the index.
        if (at + 1 < _shelves.Count && _shelves[at + 1].IsEmpty) Join(at);
        if (at > 0 && _shelves[at - 1].IsEmpty) Join(at - 1);
    }

    private Shelf? FindShelf(int width, int height)
    {
        Shelf? best = null;
        foreach (var shelf in _shelves)
        {
            if (shelf.Height < height || !shelf.HasRoom(width)) continue;
            // A half-used shelf must fit well, or small pieces would eat the room of large ones.
            if (!shelf.IsEmpty && shelf.Height > height * 5 / 4 + 4) continue;
            if (best == null || Waste(shelf) < Waste(best)) best = shelf;
        }
        return best;

        // The million puts empty shelves behind any used one that fits; among equals the smallest
        // loss wins.
        int Waste(Shelf shelf) => shelf.IsEmpty ? 1_000_000 + shelf.Height : shelf.Height - height;
    }

    private void Split(Shelf shelf, int height)
    {
        // Heights in steps of four let later pieces share the shelf.
        int used = Math.Min(shelf.Height, (height + 3) / 4 * 4);
        if (used == shelf.Height) return;
        _shelves.Insert(_shelves.IndexOf(shelf) + 1, new Shelf(shelf.Y + used, shelf.Height - used, width));
        shelf.Height = used;
    }

    /// <summary>
    /// Keeps the first shelf's gaps and drops the second's, so both must be empty.
    /// </summary>
    private void Join(int at)
    {
        _shelves[at].Height += _shelves[at + 1].Height;
        _shelves.RemoveAt(at + 1);
    }

    private sealed class Shelf(int y, int height, int width)
    {
        private readonly List<(int X, int Width)> _gaps = [(0, width)];

        public int Y { get; } = y;

        public int Height { get; set; } = height;

        public bool IsEmpty => _gaps.Count == 1 && _gaps[0].Width == width;

        public bool HasRoom(int wanted)
        {
            foreach (var gap in _gaps)
                if (gap.Width >= wanted) return true;
            return false;
        }

        public int Take(int wanted)
        {
            int at = _gaps.FindIndex(gap => gap.Width >= wanted);
            var (x, room) = _gaps[at];
            if (room == wanted) _gaps.RemoveAt(at);
            else _gaps[at] = (x + wanted, room - wanted);
            return x;
        }

        /// <summary>
        /// Gaps stay sorted by X and never touch: with (0,10) and (30,70), giving back (10,20)
        /// leaves (0,100), by which IsEmpty knows a free shelf.
        /// </summary>
        public void GiveBack(int x, int width)
        {
            int at = _gaps.FindIndex(gap => gap.X > x);
            if (at < 0) at = _gaps.Count;
            _gaps.Insert(at, (x, width));
            JoinWithNext(at);
            if (at > 0) JoinWithNext(at - 1);
        }

        private void JoinWithNext(int at)
        {
            if (at + 1 >= _gaps.Count || _gaps[at].X + _gaps[at].Width != _gaps[at + 1].X) return;
            _gaps[at] = (_gaps[at].X, _gaps[at].Width + _gaps[at + 1].Width);
            _gaps.RemoveAt(at + 1);
        }
    }
}
