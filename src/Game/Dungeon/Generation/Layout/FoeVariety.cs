using Engine.Ui;
using Talvik.Encounters;

namespace Talvik.Generation;

/// <summary>
/// Exchanges fights that a run has drawn, so that no kind of foe stands in too many of its rooms: players who know who waits stop looking.
/// </summary>
internal static class FoeVariety
{
    /// <summary>In so many rooms a kind of foe may stand.</summary>
    private const int Enough = 2;

    /// <param name="rooms">All of a run, with those on side paths.</param>
    /// <param name="drawn">Those on the main way whose fight comes from the pool.</param>
    /// <param name="lastFights">None of the last run is taken for it.</param>
    public static void Improve(IReadOnlyCollection<EncounterConfig> rooms, List<EncounterConfig> drawn, EncounterEventPool pool,
        IReadOnlyList<EncounterEvent> lastFights)
    {
        foreach (var room in drawn)
        {
            var others = rooms.Where(other => other != room).Select(static other => other.Event).OfType<EncounterEvent>().ToList();
            var often = others.SelectMany(KindsIn).CountBy(static kind => kind).Where(static kind => kind.Value >= Enough)
                .Select(static kind => kind.Key).ToHashSet();
            room.Event = Shuffle(pool).Where(fight => !others.Contains(fight) && !lastFights.Contains(fight)).Prepend(room.Event!)
                .MinBy(fight => KindsIn(fight).Count(often.Contains));
        }
    }

    /// <summary>Players take foes who look alike for the same.</summary>
    private static IEnumerable<Sprite> KindsIn(EncounterEvent fight) =>
        fight.AllEnemies().Select(static foe => foe.Icon).OfType<Sprite>().Distinct();

    /// <summary>Each fight once, the likeliest rather first.</summary>
    private static IEnumerable<EncounterEvent> Shuffle(EncounterEventPool pool)
    {
        for (var left = pool.GetWeightedRandom(); left.IsValid();)
        {
            var next = left.GetRandomValue();
            left.RemoveValue(next);
            yield return next;
        }
    }
}
