/*
 * Reads the rows of a Markdown table as fights with their recorded cells, and can write new cells
 * back. The constructor keeps the file's order in Rows, and Renew relies on it: the i-th set of
 * cells goes to the i-th row.
 */
namespace Fights.Comparing;

/// <summary>A fight, and the cells of its row.</summary>
internal sealed record ReferenceRow(string[] FrontRow, string[] BackRow, string Play, string[] Cells)
{
    public bool IsCharged => Play.EndsWith('+');
    public bool IsAuto => Play.StartsWith("auto", StringComparison.Ordinal);
}

/// <summary>The table in reference.md.</summary>
internal sealed class ReferenceTable
{
    private const int FirstCell = 2;

    private readonly string _file;

    public ReferenceTable(string file)
    {
        _file = file;
        var rows = File.ReadLines(file).Where(static line => line.StartsWith('|'))
            .Select(static line => line.Trim('|').Split('|', StringSplitOptions.TrimEntries)).ToArray();
        Titles = rows[0][FirstCell..];
        string[][] foes = [];
        foreach (string[] row in rows.AsSpan(2))
        {
            // An empty first cell repeats the foes of the row above. "Bog Toad, Imp / Seer" gives
            // bog-toad and imp in front and seer behind; without a slash the back row is empty.
            if (row[0].Length > 0)
                foes = [.. row[0].Split(" / ")
                    .Select(static line => line.Split(", ").Select(static name => name.ToLowerInvariant().Replace(' ', '-')).ToArray())];
            Rows.Add(new ReferenceRow(foes[0], foes.ElementAtOrDefault(1) ?? [], row[1], row[FirstCell..]));
        }
    }

    public string[] Titles { get; }
    public List<ReferenceRow> Rows { get; } = [];

    /// <summary>Writes other cells into the rows.</summary>
    public void Renew(IReadOnlyList<string[]> cells)
    {
        string[] lines = File.ReadAllLines(_file);
        // Skips the titles and the rule beneath them. From there the rows must follow one another
        // without a gap, as they are found by position.
        int firstRow = Array.FindIndex(lines, static line => line.StartsWith('|')) + 2;
        for (int i = 0; i < cells.Count; i++)
        {
            var names = lines[firstRow + i].Trim('|').Split('|').Take(FirstCell);
            lines[firstRow + i] = $"|{string.Join('|', names)}| {string.Join(" | ", cells[i])} |";
        }
        File.WriteAllLines(_file, lines);
    }
}
