using Engine.Ui;
using Talvik.Encounters;

namespace Talvik.Generation;

/// <summary>
/// Exchanges fights that a run has drawn, so that no kind of foe stands in too many of its rooms: players who know who waits stop looking.
/// </summary>
internal static class FoeVariety
{
    /// <summary>How bad it is to meet a fight of the last run, a kind of foe in more than <see cref="Enough"/> rooms, and one in neighbours.</summary>
    private const int KnownFight = 16, TooOften = 8, TwiceInARow = 3;

    private const int Enough = 2;

    /// <summary>Each exchange changes what is best for the others, so all are made so many times.</summary>
    private const int Rounds = 3;

    /// <param name="rooms">All of a run, with those on side paths.</param>
    /// <param name="way">All rooms with a fight on the main way.</param>
    /// <param name="drawn">Those of them whose fight comes from the pool.</param>
    public static void Improve(IReadOnlyCollection<EncounterConfig> rooms, List<EncounterConfig> way, List<EncounterConfig> drawn,
        EncounterEventPool pool, IReadOnlyList<EncounterEvent> lastFights)
    {
        foreach (var room in Enumerable.Repeat(drawn, Rounds).SelectMany(static all => all))
        {
            var others = rooms.Where(other => other != room && other.Event != null).ToList();
            int place = way.IndexOf(room);
            var neighbours = way.Where((_, index) => Math.Abs(index - place) == 1).SelectMany(static other => KindsIn(other.Event!)).ToHashSet();
            var often = others.SelectMany(static other => KindsIn(other.Event!)).CountBy(static kind => kind)
                .Where(static kind => kind.Value >= Enough).Select(static kind => kind.Key).ToHashSet();
            room.Event = Shuffle(pool, lastFights).Where(fight => others.TrueForAll(other => other.Event != fight)).Prepend(room.Event!)
                .MinBy(fight => (lastFights.Contains(fight) ? KnownFight : 0)
                    + KindsIn(fight).Sum(kind => (often.Contains(kind) ? TooOften : 0) + (neighbours.Contains(kind) ? TwiceInARow : 0)));
        }
    }

    /// <summary>Players take foes who look alike for the same.</summary>
    public static IEnumerable<Sprite> KindsIn(EncounterEvent fight) =>
        fight.AllEnemies().Select(static foe => foe.Icon).OfType<Sprite>().Distinct();

    /// <summary>Each fight once, the likeliest rather first.</summary>
    private static IEnumerable<EncounterEvent> Shuffle(EncounterEventPool pool, IReadOnlyList<EncounterEvent> lastFights)
    {
        for (var left = pool.GetWeightedRandom(lastFights); left.IsValid();)
        {
            var next = left.GetRandomValue();
            left.RemoveValue(next);
            yield return next;
        }
    }
}
