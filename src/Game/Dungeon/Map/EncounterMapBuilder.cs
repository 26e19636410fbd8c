/*
 * Turns the rooms reachable from a first room into a grid of cells for the map, with the pieces of
 * path between them. Rooms go into rows by depth and are indented; then one pass lays the runs
 * that cross rows and columns, and a second joins each room to its neighbours. The order matters:
 * indenting reads the room of every cell, so no empty cell may exist before it, and the first pass
 * can still push rooms sideways, so the second relies on its final columns.
 */
using Talvik.Encounters;
using Talvik.Generation;
using static Talvik.Map.EncounterMapElementState;
using static Talvik.Map.EncounterPathDirection;

namespace Talvik.Map;

/// <summary>Lays the rooms of a run out in rows by depth, and joins them with pieces of path. It builds one model.</summary>
internal sealed class EncounterMapBuilder(
    EncounterConfig current, List<EncounterConfig> completed, bool isQuestOpen, Func<Guid, bool> isChestOpened)
{
    /// <summary>
    /// The index is the depth until Build turns the list round. A cell without Config is padding or
    /// carries only path.
    /// </summary>
    private readonly List<List<EncounterMapNodeModel>> _rows = [];

    public EncounterMapModel Build(EncounterConfig first)
    {
        PlaceRooms(first);
        Indent();
        ForEachRoom(AddRuns);
        ForEachRoom(AddNeighbourLinks);
        // Must come last: until here Up means the row with the next higher index.
        _rows.Reverse();
        return new EncounterMapModel { Nodes = _rows };
    }

    /// <summary>Each room gets the length of the longest route to it, and the map keeps the order in which they were found.</summary>
    private static void GetNodeDistance(EncounterConfig encounter, int currentDistance, OrderedDictionary<EncounterConfig, int> distances)
    {
        // A room reached after 1 step and again after 3 ends up at 3. Everything behind it is
        // walked again each time, since its depth may grow too, so the transitions must not form a
        // ring.
        distances[encounter] = Math.Max(currentDistance, distances.GetValueOrDefault(encounter));
        foreach (var next in encounter.Transitions) GetNodeDistance(next, currentDistance + 1, distances);
    }

    /// <summary>A piece that the party has walked stays walked, whichever other routes share it.</summary>
    private static void AddNodePath(EncounterMapNodeModel cell, EncounterPathDirection direction, EncounterMapElementState state)
    {
        if (cell.Paths.Find(path => path.Direction == direction) is not { } known)
            cell.Paths.Add(new() { Direction = direction, State = state });
        else if (state == Complete) known.State = Complete;
    }

    private static EncounterMapElementState StateOf(bool isComplete) => isComplete ? Complete : Incomplete;

    private static EncounterMapNodeModel CellAt(List<EncounterMapNodeModel> row, int position)
    {
        while (row.Count <= position) row.Add(new());
        return row[position];
    }

    private bool IsVisited(EncounterConfig room) => room == current || completed.Contains(room);

    /// <summary>
    /// Leaving a completed fork for one room marks only that way, as the other room is not visited.
    /// </summary>
    private EncounterMapElementState StateOfLink(EncounterConfig from, EncounterConfig to) =>
        StateOf(completed.Contains(from) && IsVisited(to));

    private void PlaceRooms(EncounterConfig first)
    {
        var distances = new OrderedDictionary<EncounterConfig, int>();
        GetNodeDistance(first, 0, distances);
        foreach (var (room, depth) in distances)
        {
            while (_rows.Count <= depth) _rows.Add([]);
            _rows[depth].Add(new EncounterMapNodeModel
            {
                Config = room,
                State = StateOf(IsVisited(room)),
                Type = room.Type,
                Occupied = room == current,
                HasQuest = isQuestOpen && room.IsQuestRoom,
                RewardCollected = room.HasReward && isChestOpened(room.ID),
            });
        }
        // The sort is stable, so rooms with the same direction stay in the order of discovery, as
        // do all those of the last row.
        for (int r = 0; r < _rows.Count - 1; r++) _rows[r] = [.. _rows[r].OrderBy(static cell => cell.Config!.Direction)];
    }

    /// <summary>Keeps the main path in one column, with side paths to its left and right.</summary>
    private void Indent()
    {
        int widest = _rows.Max(static row => Count(row, TransitionDirection.Left));
        foreach (var row in _rows)
        {
            // With a widest of 1, a row with a core room but no left one gets 1 empty cell here,
            // and a row with one left room gets 0.
            int indent = row.Exists(static cell => !cell.Config!.IsBranch) ? widest - Count(row, TransitionDirection.Left) : 0;
            if (Count(row, TransitionDirection.Right) > 0) indent++;
            for (int i = 0; i < indent; i++) row.Insert(0, new());
        }

        static int Count(List<EncounterMapNodeModel> row, TransitionDirection side) => row.Count(cell => cell.Config!.Direction == side);
    }

    private void ForEachRoom(Action<EncounterConfig, int, int> visit)
    {
        for (int r = 0; r < _rows.Count; r++)
            for (int c = 0; c < _rows[r].Count; c++)
                if (_rows[r][c].Config is { } room) visit(room, r, c);
    }

    /// <summary>
    /// Looked up afresh for each link because AddRuns may have moved the room. It must be on the
    /// grid, or the row index is -1 and throws.
    /// </summary>
    private (int Row, int Position) Find(EncounterConfig room)
    {
        int row = _rows.FindIndex(cells => cells.Exists(cell => cell.Config == room));
        return (row, _rows[row].FindIndex(cell => cell.Config == room));
    }

    /// <summary>Paths through the rows and columns that lie between a room and the next.</summary>
    private void AddRuns(EncounterConfig room, int r, int c)
    {
        foreach (var next in room.Transitions)
        {
            var (nextRow, nextPosition) = Find(next);
            var state = StateOfLink(room, next);
            for (int m = r + 1; m < nextRow; m++)
            {
                var row = _rows[m];
                var passing = row.Exists(static cell => cell.State == Complete) ? Incomplete : state; // the party went the long way
                // A room in the way moves one column right with all after it. Only rows of greater
                // depth change, so the position of the room being visited still holds.
                if (CellAt(row, c).Config != null) row.Insert(c, new());
                AddNodePath(row[c], Up, passing);
                AddNodePath(row[c], Down, passing);
            }
            // Covers only the columns strictly between: from 1 to 4 these are 2 and 3.
            // AddNeighbourLinks adds the two ends.
            for (int j = Math.Min(c, nextPosition) + 1; j < Math.Max(c, nextPosition); j++)
            {
                AddNodePath(CellAt(_rows[r], j), TopLeft, state);
                AddNodePath(_rows[r][j], TopRight, state);
            }
        }
    }

    private void AddNeighbourLinks(EncounterConfig room, int r, int c)
    {
        var paths = _rows[r][c].Paths;
        if (r < _rows.Count - 1) paths.Add(new() { Direction = Up, State = StateOf(completed.Contains(room)) });
        if (r > 0) paths.Add(new() { Direction = Down, State = StateOf(IsVisited(room)) });
        foreach (var next in room.Transitions)
        {
            var (nextRow, nextPosition) = Find(next);
            // In the same column the Up and Down pieces already meet.
            if (nextPosition == c) continue;
            var state = StateOfLink(room, next);
            // For a room in column 1 and the next in column 2, the cell below the next row gets
            // TopRight and the next room BottomLeft. That cell is the room's own if the rows
            // adjoin, else the end of its run.
            AddNodePath(CellAt(_rows[nextRow - 1], c), nextPosition > c ? TopRight : TopLeft, state);
            AddNodePath(_rows[nextRow][nextPosition], nextPosition > c ? BottomLeft : BottomRight, state);
        }
    }
}
