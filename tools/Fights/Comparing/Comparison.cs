/*
 * Replays the fights of a reference table and marks each cell that strays too far from the
 * recorded one. Run has each game play every row with its seed, regroups the results by row, and
 * lets Cells condense them into text. Fits then compares cell by cell, so Cells must yield its
 * texts in the order of the table's titles. With renews the new cells are written back after the
 * comparison.
 */
using System.Globalization;
using Fights.Players;

namespace Fights.Comparing;

/// <summary>Plays the first heroes' fights and prints each row beside the one that was recorded.</summary>
/// <param name="renews">Records what it has found.</param>
internal sealed class Comparison(ReferenceTable table, bool renews) : ITask
{
    private const float Longest = 300;

    /// <summary>In battle order, and in the order of the table.</summary>
    private static readonly string[] Heroes = ["bruna", "pim", "odell"];
    /// <summary>
    /// Indices into Heroes: the table has odell before pim. Each hero owns three slots in Damage
    /// and Casts, so place 2 means slots 6 to 8.
    /// </summary>
    private static readonly int[] Places = [0, 2, 1];

    public bool Run(int first, int count)
    {
        int off = 0;
        var all = ITask.PlayAll(first, count, (game, seed) => table.Rows.Select(row => Play(game, row, seed)).ToArray());
        var rows = Enumerable.Range(0, table.Rows.Count).Select(i => Cells(Array.ConvertAll(all, fights => fights[i]))).ToList();
        foreach (var (i, wanted) in table.Rows.Index())
        {
            Console.WriteLine($"{string.Join(", ", wanted.FrontRow)} / {string.Join(", ", wanted.BackRow)}: {wanted.Play}");
            string[] found = rows[i];
            foreach (var (column, title) in table.Titles.Index())
            {
                bool fits = Fits(found[column], wanted.Cells[column], title);
                if (!fits) off++;
                Console.WriteLine($"  {(fits ? ' ' : '!')} {title,-18} {found[column],-14} {wanted.Cells[column]}");
            }
        }
        Console.WriteLine($"{count * table.Rows.Count} fights, {off} numbers are off");
        if (renews) table.Renew(rows);
        // Renewing succeeds even when numbers are off, since the file has just taken the new ones.
        return renews || off == 0;
    }

    private static FightNumbers Play(FightGame game, ReferenceRow row, int seed)
    {
        var fight = new Fight(game, new Lineup(Heroes, row.FrontRow, row.BackRow, Power: 170, row.IsCharged), seed);
        fight.Play(IPlayer.Of(game, row.IsAuto ? null : Skill.Good), Longest);
        return FightNumbers.Of(fight);
    }

    private static string[] Cells(FightNumbers[] fights)
    {
        // Summed over all seeds, so that fights with much damage weigh more in the shares, and the
        // nine shares add up to about 100.
        float all = fights.Sum(static fight => fight.Damage.Sum());
        return
        [
            $"{100 * fights.Average(static fight => fight.Won ? 1 : 0):f0}",
            $"{fights.Select(static fight => fight.Seconds).Order().ElementAt(fights.Length / 2):f0}",
            $"{100 * fights.Average(static fight => fight.Health):f0}",
            $"{fights.Average(static fight => fight.Mana):f0}",
            $"{fights.Average(static fight => fight.RingsStopped):f1} of {fights.Average(static fight => fight.Rings):f1}",
            .. Places.Select(place => string.Join(' ',
                Enumerable.Range(place * 3, 3).Select(kind => $"{100 * fights.Sum(fight => fight.Damage[kind]) / all:f0}"))),
            .. Places.Select(place =>
                string.Join(' ', Enumerable.Range(place * 3 + 1, 2).Select(kind => $"{fights.Average(fight => fight.Casts[kind]):f1}"))),
            $"{fights.Average(static fight => fight.Healed):f0}",
        ];
    }

    /// <summary>Shares and mana may differ by 10 points, healing by a fiftieth of the squad's health, and all by a fifth.</summary>
    private static bool Fits(string found, string wanted, string title)
    {
        // The larger margin holds: a wanted 30 % may be off by 10, since a fifth of it is only 6,
        // but a wanted 80 % by 16.
        float always = title == "healed" ? 100 : title == "mana" || title.EndsWith('%') ? 10 : 0.5f;
        return Numbers(found).Zip(Numbers(wanted))
            .All(pair => MathF.Abs(pair.First - pair.Second) <= MathF.Max(always, 0.2f * MathF.Abs(pair.Second)));
    }

    /// <summary>
    /// The cell "1.4 of 2.0" yields 1.4 and 2.0. Any other word that is no number makes Parse
    /// throw.
    /// </summary>
    private static IEnumerable<float> Numbers(string cell) =>
        cell.Split(' ').Where(static word => word != "of").Select(static word => float.Parse(word, CultureInfo.InvariantCulture));
}
