using System.Globalization;
using System.Text.Json;
using Fights.Players;

namespace Fights.Comparing;

/// <summary>Plays the designed fights and prints each row below the one that was expected.</summary>
internal sealed class Comparison(ReferenceTable table) : ITask
{
    private const float Longest = 300;

    /// <summary>In battle order, and in the order of the table.</summary>
    private static readonly string[] Heroes = ["bruna", "pim", "odell"];
    private static readonly int[] Places = [0, 2, 1];

    /// <summary>Tells the numbers of every fight, a line each.</summary>
    public void Play(FightGame game, int[] seeds)
    {
        for (int row = 0; row < table.Rows.Count; row++)
        {
            var (wanted, lineup) = (table.Rows[row],
                new Lineup(Heroes, table.Rows[row].FrontRow, table.Rows[row].BackRow, Power: 200, table.Rows[row].IsCharged));
            foreach (int seed in seeds)
            {
                var fight = new Fight(game, lineup, seed);
                fight.Play(wanted.IsAuto ? new AutoPlay(game) : new GoodPlay(game), Longest);
                Console.WriteLine(JsonSerializer.Serialize(FightNumbers.Of(row, fight)));
            }
        }
    }

    public bool Report(IReadOnlyList<string> lines)
    {
        int off = 0;
        foreach (var fights in lines.Select(static line => JsonSerializer.Deserialize<FightNumbers>(line)!)
            .GroupBy(static fight => fight.Row).OrderBy(static row => row.Key))
        {
            var wanted = table.Rows[fights.Key];
            Console.WriteLine($"{string.Join(", ", wanted.FrontRow)} / {string.Join(", ", wanted.BackRow)}: {wanted.Play}");
            string[] found = Cells([.. fights]);
            for (int i = 0; i < found.Length; i++)
            {
                bool fits = Fits(found[i], wanted.Cells[i], table.Titles[i]);
                if (!fits) off++;
                Console.WriteLine($"  {(fits ? ' ' : '!')} {table.Titles[i],-18} {found[i],-14} {wanted.Cells[i]}");
            }
        }
        Console.WriteLine($"{lines.Count} fights, {off} numbers are off");
        return off == 0;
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
        float always = title == "healed" ? 100 : title == "mana" || title.EndsWith('%') ? 10 : 0.5f;
        return Numbers(found).Zip(Numbers(wanted))
            .All(pair => MathF.Abs(pair.First - pair.Second) <= MathF.Max(always, 0.2f * MathF.Abs(pair.Second)));
    }

    private static IEnumerable<float> Numbers(string cell) =>
        cell.Split(' ').Where(static word => word != "of").Select(static word => float.Parse(word, CultureInfo.InvariantCulture));
}
