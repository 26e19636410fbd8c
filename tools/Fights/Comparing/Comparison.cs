using System.Globalization;
using System.Text.Json;
using Fights.Players;

namespace Fights.Comparing;

/// <summary>Plays the designed fights and prints each row below the one that was expected.</summary>
internal sealed class Comparison(ReferenceTable table)
{
    private const float Longest = 300;

    /// <summary>In battle order, and in the order of the table.</summary>
    private static readonly string[] Heroes = ["bruna", "pim", "odell"];
    private static readonly int[] Places = [0, 2, 1];

    public static void Play(ReferenceTable table, string content, int fights, int first, int step)
    {
        using var game = new FightGame(content);
        for (int row = 0; row < table.Rows.Count; row++)
        {
            var (wanted, lineup) = (table.Rows[row], new Lineup(Heroes, table.Rows[row].FrontRow, table.Rows[row].BackRow, Power: 200, table.Rows[row].IsCharged));
            for (int seed = first; seed < fights; seed += step)
            {
                var fight = game.Begin(lineup, seed);
                fight.Play(wanted.IsAuto ? new AutoPlay(game) : new GoodPlay(game), Longest);
                Console.WriteLine(JsonSerializer.Serialize(FightNumbers.Of(row, fight)));
            }
        }
    }

    /// <returns>How many numbers are too far from those expected.</returns>
    public int Print(List<FightNumbers> all)
    {
        int off = 0;
        foreach (var group in all.GroupBy(static fight => fight.Row).OrderBy(static group => group.Key))
        {
            var wanted = table.Rows[group.Key];
            Console.WriteLine($"\n{string.Join(", ", wanted.FrontRow)} / {string.Join(", ", wanted.BackRow)}: {wanted.Play}");
            string[] found = Cells([.. group]);
            for (int i = 0; i < found.Length; i++)
            {
                bool fits = Fits(found[i], wanted.Cells[i], isShare: table.Titles[i].EndsWith('%') || table.Titles[i] == "mana");
                if (!fits) off++;
                Console.WriteLine($"  {(fits ? ' ' : '!')} {table.Titles[i],-18} {found[i],-14} {wanted.Cells[i]}");
            }
        }
        return off;
    }

    private static string[] Cells(FightNumbers[] fights)
    {
        float all = fights.Sum(static fight => fight.Damage.Sum());
        return
        [
            $"{100 * fights.Average(static fight => fight.Won ? 1 : 0):f0}",
            $"{fights.Select(static fight => fight.Seconds).Order().ElementAt(fights.Length / 2):f0}",
            $"{100 * fights.Average(static fight => fight.Health):f0}",
            $"{fights.Average(static fight => fight.Mana):f0}",
            $"{fights.Average(static fight => fight.RingsStopped):f1} of {fights.Average(static fight => fight.Rings):f1}",
            .. Places.Select(place => string.Join(' ', Enumerable.Range(place * 3, 3).Select(kind => $"{100 * fights.Sum(fight => fight.Damage[kind]) / all:f0}"))),
            .. Places.Select(place => string.Join(' ', Enumerable.Range(place * 3 + 1, 2).Select(kind => $"{fights.Average(fight => fight.Casts[kind]):f1}"))),
            $"{fights.Average(static fight => fight.Healed):f0}",
        ];
    }

    /// <summary>Shares may differ by 10 points. All else may differ by a fifth, or by half a cast.</summary>
    private static bool Fits(string found, string wanted, bool isShare) => Numbers(found).Zip(Numbers(wanted)).All(pair =>
        MathF.Abs(pair.First - pair.Second) <= (isShare ? 10 : MathF.Max(0.5f, 0.2f * MathF.Abs(pair.Second))));

    private static IEnumerable<float> Numbers(string cell) => cell.Split(' ').Where(static word => word != "of").Select(static word => float.Parse(word, CultureInfo.InvariantCulture));
}
