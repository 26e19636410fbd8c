using Talvik.Abilities;
using Talvik.Encounters;

namespace Talvik.Generation;

/// <summary>Gives the fights that a run has drawn a rhythm.</summary>
internal static class FightOrder
{
    /// <summary>
    /// How bad it is to meet the same leader twice in a row, the hardest fight first, two that ask for the same, or two short or two long ones. To
    /// meet the hardest fight in the middle counts 1.
    /// </summary>
    private const int SameLeader = 32, HardestFirst = 16, SameWords = 8, SameLength = 1;

    /// <summary>Fewer foes than this are soon beaten, unless one of them is a mini-boss.</summary>
    private const int Several = 3;

    /// <summary>
    /// Exchanges the drawn fights among their rooms: each has another leader than the one before and asks for something else, and the hardest waits
    /// in the last of them, never in the first.
    /// </summary>
    /// <param name="way">All rooms with a fight on the main way.</param>
    /// <param name="drawn">Those of them whose fight comes from the pool.</param>
    /// <param name="pool">From gentle to hard.</param>
    /// <returns>Whether no two fights in a row are alike, or the pool offers no other leader.</returns>
    public static bool Arrange(List<EncounterConfig> way, List<EncounterConfig> drawn, EncounterEventPool pool)
    {
        if (drawn.Count < 2) return true;
        List<EncounterEvent> ranks = [.. pool.Entries.Select(static entry => entry.Value)];
        var hardest = drawn.MaxBy(room => ranks.IndexOf(room.Event!))!.Event;
        Give(Orders([.. drawn.Select(static room => room.Event!)]).MinBy(Judge)!);
        return Pairs().All(static pair => pair < SameWords) || ranks.TrueForAll(fight => fight.Leader == ranks[0].Leader);

        int Judge(EncounterEvent[] order)
        {
            Give(order);
            return Pairs().Sum() + (drawn[^1].Event == hardest ? 0 : drawn[0].Event == hardest ? HardestFirst : 1);
        }

        IEnumerable<int> Pairs() => way.Zip(way.Skip(1), static (room, next) => Likeness(room.Event!, next.Event!));

        void Give(EncounterEvent[] fights)
        {
            foreach (var (room, fight) in drawn.Zip(fights)) room.Event = fight;
        }
    }

    private static IEnumerable<EncounterEvent[]> Orders(EncounterEvent[] fights) => fights.Length < 2 ? [fights]
        : fights.Index().SelectMany(first => Orders([.. fights[..first.Index], .. fights[(first.Index + 1)..]]),
            static (first, rest) => (EncounterEvent[])[first.Item, .. rest]);

    private static int Likeness(EncounterEvent fight, EncounterEvent next) =>
        (fight.Leader == next.Leader ? SameLeader : 0) + (AsksAlike(fight, next) ? SameWords : 0)
            + (IsShort(fight) == IsShort(next) ? SameLength : 0);

    /// <summary>Whether players need the same cards for both. Bosses are a matter of their own.</summary>
    private static bool AsksAlike(EncounterEvent fight, EncounterEvent next) => !HasLeadingFoe(fight) && !HasLeadingFoe(next)
        && GreatBlows.WordsOf(fight.AllEnemies()).SetEquals(GreatBlows.WordsOf(next.AllEnemies()));

    private static bool HasLeadingFoe(EncounterEvent fight) => fight.AllEnemies().Any(static foe => foe.LeadsFight);

    private static bool IsShort(EncounterEvent fight) =>
        fight.AllEnemies().Count() < Several && !HasLeadingFoe(fight);
}
