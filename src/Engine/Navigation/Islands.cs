/*
 * Links triangles across shared sides, groups the linked ones into islands and drops islands that
 * are too small. Join first lets Connect fill Across, then Number floods over those links, writing
 * Island and summing areas. Both write into the array they are given, and Join returns that same
 * array when nothing is dropped.
 */
namespace Engine.Navigation;

/// <summary>Finds out which triangles lie side by side, and which of them hang together.</summary>
internal static class Islands
{
    /// <param name="smallest">Share of the largest island's area that another one must have to be kept.</param>
    public static Triangle[] Join(Triangle[] triangles, float smallest)
    {
        Connect(triangles);
        var areas = Number(triangles);
        // Areas of 50, 12 and 4 with a share of 0.1 give a least of 5, so the last goes. Max would
        // throw on an empty list.
        float least = areas.Count == 0 ? 0 : areas.Max() * smallest;
        if (areas.TrueForAll(area => area >= least)) return triangles;

        var kept = Array.FindAll(triangles, triangle => areas[triangle.Island] >= least);
        // Across holds array indices, which shift when triangles drop out. Island numbers stay as
        // they were, so they may have gaps.
        Connect(kept);
        return kept;
    }

    private static void Connect(Triangle[] triangles)
    {
        var owners = new Dictionary<(Vector2 From, Vector2 To), (int Triangle, int Side)>(triangles.Length * 3);
        for (int i = 0; i < triangles.Length; i++)
            for (int side = 0; side < 3; side++) owners[triangles[i].Side(side)] = (i, side);
        // Neighbours run along their shared side in opposite directions, so the reversed key finds
        // the other one. Corners must match exactly.
        foreach (var ((from, to), (triangle, side)) in owners)
            triangles[triangle].Across[side] = owners.TryGetValue((to, from), out var other) ? other.Triangle : Triangle.Nothing;
    }

    /// <summary>Writes its island's number into every triangle and gives the islands' areas.</summary>
    private static List<float> Number(Triangle[] triangles)
    {
        var areas = new List<float>();
        var reached = new Stack<int>();
        for (int i = 0; i < triangles.Length; i++)
        {
            if (triangles[i].Island >= 0) continue;
            triangles[i].Island = areas.Count;
            reached.Push(i);
            float area = 0;
            while (reached.TryPop(out int at))
            {
                var triangle = triangles[at];
                area += Ground.Cross(triangle.B - triangle.A, triangle.C - triangle.A) / 2;
                for (int side = 0; side < 3; side++)
                {
                    int next = triangle.Across[side];
                    if (next == Triangle.Nothing || triangles[next].Island >= 0) continue;
                    // Numbered before it is pushed, so that no triangle is stacked, and its area
                    // counted, twice.
                    triangles[next].Island = areas.Count;
                    reached.Push(next);
                }
            }
            areas.Add(area);
        }
        return areas;
    }
}
