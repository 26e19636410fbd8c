/*
 * Searches a chain of triangles from start to goal with A*, then shortens it to the corners where
 * the way has to bend. Find runs three steps in a fixed order: Explore leaves Before and Side in
 * the visits, CollectGates walks them back into a list of gates, and PullTaut draws the way
 * through these. Visits, queue and gates are reused by every search, so one instance can only run
 * one search at a time.
 */
namespace Engine.Navigation;

/// <summary>Finds ways over triangles that hang together: from side to side, then pulled taut like a string.</summary>
internal sealed class PathSearch(Triangle[] triangles)
{
    /// <summary>
    /// One per triangle. An entry counts only if its Search equals the present number, which spares
    /// clearing the array.
    /// </summary>
    private readonly Visit[] _visits = new Visit[triangles.Length];
    private readonly PriorityQueue<int, float> _open = new();
    private readonly List<Gate> _gates = [];
    private int _search;

    /// <summary>Adds the corners of the way, without its first point. Both triangles have to be of one island.</summary>
    public void Find(Vector2 from, int first, Vector2 to, int last, float height, NavigationPath path)
    {
        Explore(from, first, to, last);
        CollectGates(first, last, to);
        PullTaut(from, to, height, path);
    }

    private void Explore(Vector2 from, int first, Vector2 to, int last)
    {
        _search++;
        _open.Clear();
        _visits[first] = new Visit { Search = _search, Entry = from };
        _open.Enqueue(first, 0);
        while (_open.TryDequeue(out int at, out _))
        {
            if (at == last) return;
            ref var visit = ref _visits[at];
            // A triangle is queued again when a cheaper entry turns up; the dearer leftovers end
            // here.
            if (visit.Done) continue;
            visit.Done = true;
            for (int side = 0; side < 3; side++)
            {
                int next = triangles[at].Across[side];
                if (next == Triangle.Nothing) continue;
                var entry = Crossing(visit.Entry, to, triangles[at].Side(side));
                float cost = visit.Cost + Vector2.Distance(visit.Entry, entry);
                ref var known = ref _visits[next];
                if (known.Search == _search && known.Cost <= cost) continue;
                known = new Visit { Search = _search, Entry = entry, Cost = cost, Before = at, Side = side };
                // Cost so far plus the straight distance left, so triangles towards the goal come
                // first.
                _open.Enqueue(next, cost + Vector2.Distance(entry, to));
            }
        }
    }

    /// <summary>Where the straight line to the goal passes the side, or the end of the side nearest to it.</summary>
    private static Vector2 Crossing(Vector2 from, Vector2 to, (Vector2 From, Vector2 To) side)
    {
        float left = Ground.Cross(to - from, side.From - from), right = Ground.Cross(to - from, side.To - from);
        // The line runs parallel to the side, or has no length; the division below would be by
        // zero.
        if (left == right) return Ground.NearestOnLine(from, side.From, side.To);
        // With -4 for From and 12 for To, the line passes at -4 / -16 = 0.25 of the side. Clamping
        // picks an end when it misses the side.
        return Vector2.Lerp(side.From, side.To, Math.Clamp(left / (left - right), 0, 1));
    }

    private void CollectGates(int first, int last, Vector2 to)
    {
        _gates.Clear();
        _gates.Add(new Gate(to, to));
        // Relies on Explore having reached the last triangle in this search; otherwise Before
        // would be stale.
        for (int at = last; at != first; at = _visits[at].Before)
        {
            var side = triangles[_visits[at].Before].Side(_visits[at].Side);
            // Corners run to the left around a triangle, so whoever leaves through a side has its
            // To on the left.
            _gates.Add(new Gate(side.To, side.From));
        }
        _gates.Reverse();
    }

    /// <summary>Narrows the view through the gates; where it closes, the way turns around that post.</summary>
    private void PullTaut(Vector2 from, Vector2 to, float height, NavigationPath path)
    {
        var (apex, left, right) = (from, from, from);
        int leftAt = -1, rightAt = -1;
        for (int i = 0; i < _gates.Count; i++)
        {
            var gate = _gates[i];
            if (Ground.Cross(right - apex, gate.Right - apex) >= 0)
            {
                // From apex (0, 0) with the left post at (1, 2), a right post at (0, 3) gives 1 *
                // 3 - 2 * 0 = 3: it has crossed over, so the way turns at the left post.
                if (apex != right && Ground.Cross(left - apex, gate.Right - apex) > 0)
                {
                    (apex, i) = (left, leftAt);
                    path.Add(apex.At(height));
                    (right, rightAt, leftAt) = (apex, i, i);
                    // Goes on with the gate after the one that set the new apex, as later gates
                    // were only judged from the old one.
                    continue;
                }
                (right, rightAt) = (gate.Right, i);
            }
            if (Ground.Cross(left - apex, gate.Left - apex) <= 0)
            {
                if (apex != left && Ground.Cross(right - apex, gate.Left - apex) < 0)
                {
                    (apex, i) = (right, rightAt);
                    path.Add(apex.At(height));
                    (left, leftAt, rightAt) = (apex, i, i);
                    continue;
                }
                (left, leftAt) = (gate.Left, i);
            }
        }
        path.Add(to.At(height));
    }

    private readonly record struct Gate(Vector2 Left, Vector2 Right);

    private struct Visit
    {
        public int Search, Before, Side;
        public float Cost;
        public Vector2 Entry;
        public bool Done;
    }
}
