/*
 * Builds the tree of boxes that RayTree walks. Grow takes the bounds of each triangle, then Split
 * works down from box 0: it measures the box around a range of _order, has Cut rearrange that
 * range in two halves, and calls itself for each. Only _order is rearranged, never the corners,
 * and a leaf names a range in it, so the boxes make sense only together with the order returned
 * beside them. Two inner boxes lie side by side, so one index finds both.
 */
namespace Engine.Figures.Light;

/// <summary>Sorts triangles into boxes within boxes, cutting where rays will have the least to test.</summary>
public sealed class TreeGrower
{
    private const int MostInLeaf = 4, Slices = 12, DeepestBySurface = 36;

    private readonly Vector3[] _low, _high;
    private readonly int[] _order;
    private readonly List<TreeBox> _boxes = [default];

    private struct Slice
    {
        public Vector3 Low, High;
        public int Count;

        /// <summary>
        /// The bounds start inside out, so that the first Add replaces them whatever its values.
        /// </summary>
        public static Slice Empty => new() { Low = new(float.MaxValue), High = new(float.MinValue) };

        public void Add(Vector3 low, Vector3 high, int count) =>
            (Low, High, Count) = (Vector3.Min(Low, low), Vector3.Max(High, high), Count + count);

        /// <summary>How much work the triangles make: their number times half the surface around them.</summary>
        public readonly float Cost
        {
            get
            {
                var size = High - Low;
                // The size of an empty slice overflows to minus infinity, and 0 times the infinite
                // surface would be NaN, hence the test.
                return Count == 0 ? 0 : Count * (size.X * size.Y + size.Y * size.Z + size.Z * size.X);
            }
        }
    }

    private TreeGrower(Vector3[] corners)
    {
        int count = corners.Length / 3;
        (_low, _high, _order) = (new Vector3[count], new Vector3[count], new int[count]);
        for (int i = 0; i < count; i++)
        {
            Vector3 a = corners[i * 3], b = corners[i * 3 + 1], c = corners[i * 3 + 2];
            (_low[i], _high[i], _order[i]) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)), i);
        }
    }

    /// <param name="corners">Three for every triangle.</param>
    /// <returns>The boxes, the outermost first, and the triangles in the order in which the boxes hold them.</returns>
    public static (TreeBox[] Boxes, int[] Order) Grow(Vector3[] corners)
    {
        var grower = new TreeGrower(corners);
        // Without triangles box 0 gets a count of 0, which reads like an inner box, so a walk must
        // not start then; RayTree.Free checks for this.
        grower.Split(0, 0, corners.Length / 3, 0);
        return ([.. grower._boxes], grower._order);
    }

    private void Split(int box, int start, int end, int depth)
    {
        var all = Slice.Empty;
        Vector3 first = new(float.MaxValue), last = new(float.MinValue);
        for (int i = start; i < end; i++)
        {
            int triangle = _order[i];
            all.Add(_low[triangle], _high[triangle], 1);
            var middle = Middle(triangle);
            (first, last) = (Vector3.Min(first, middle), Vector3.Max(last, middle));
        }
        // A cut equal to start stands for a leaf. Cut itself does not return start, since it gets
        // at least five triangles.
        int cut = end - start <= MostInLeaf ? start : Cut(start, end, first, last, depth);
        if (cut == start)
        {
            _boxes[box] = new TreeBox(all.Low, all.High, start, end - start);
            return;
        }
        // Both places are taken before going deeper, or the boxes of the first half would come
        // between the two.
        int inner = _boxes.Count;
        _boxes.AddRange([default, default]);
        _boxes[box] = new TreeBox(all.Low, all.High, inner, 0);
        Split(inner, start, cut, depth + 1);
        Split(inner + 1, cut, end, depth + 1);
    }

    /// <summary>Twice the middle, which serves as well for comparing.</summary>
    private Vector3 Middle(int triangle) => _low[triangle] + _high[triangle];

    /// <summary>Moves the triangles of one half to the front and returns where the other begins.</summary>
    private int Cut(int start, int end, Vector3 first, Vector3 last, int depth)
    {
        var size = last - first;
        int axis = size.X > size.Y ? (size.X > size.Z ? 0 : 2) : size.Y > size.Z ? 1 : 2;
        if (size[axis] > 1e-6f && depth < DeepestBySurface)
        {
            // The factor just under 1 keeps the farthest middle in slice 11: it lands at 11.9988,
            // where 12 would be outside the span. CheapestSlice must use the same formula, or the
            // triangles would part elsewhere than where the costs were counted.
            float from = first[axis], scale = Slices * 0.9999f / size[axis];
            int cheapest = CheapestSlice(start, end, axis, from, scale);
            int cut = start;
            // Triangles up to the cheapest slice are swapped to the front; cut is the first place
            // behind them.
            for (int i = start; i < end; i++)
                if ((int)((Middle(_order[i])[axis] - from) * scale) <= cheapest)
                    (_order[cut], _order[i], cut) = (_order[i], _order[cut], cut + 1);
            // An empty half would leave the other with the same range again, so such a cut is
            // refused.
            if (cut > start && cut < end) return cut;
        }
        // Halving by number serves when the middles nearly coincide or the tree is 36 deep. It
        // bounds the further depth, and so the stack that RayTree.Free needs.
        return (start + end) / 2;
    }

    private int CheapestSlice(int start, int end, int axis, float from, float scale)
    {
        Span<Slice> slices = stackalloc Slice[Slices];
        slices.Fill(Slice.Empty);
        for (int i = start; i < end; i++)
        {
            int triangle = _order[i];
            slices[(int)((Middle(triangle)[axis] - from) * scale)].Add(_low[triangle], _high[triangle], 1);
        }
        // Both sweeps add to these sums, so they rely on the memory starting at zero.
        Span<float> costs = stackalloc float[Slices];
        Slice before = Slice.Empty, behind = Slice.Empty;
        // One sweep comes from each end. costs[i] ends as the cost of slices 0 to i plus that of
        // slices i + 1 to 11, so there are 11 possible cuts.
        for (int i = 0; i < Slices - 1; i++)
        {
            before.Add(slices[i].Low, slices[i].High, slices[i].Count);
            costs[i] += before.Cost;
            int opposite = Slices - 1 - i;
            behind.Add(slices[opposite].Low, slices[opposite].High, slices[opposite].Count);
            costs[opposite - 1] += behind.Cost;
        }
        int cheapest = 0;
        for (int i = 1; i < Slices - 1; i++)
            if (costs[i] < costs[cheapest]) cheapest = i;
        return cheapest;
    }
}
