using Engine.Rendering;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Readability;

/// <summary>Who is behind whom, moment by moment: everybody, and whoever the player has to see just then.</summary>
internal sealed class HeapMeasure(StandMeasure stands, CombatService combat)
{
    /// <summary>Seconds for which everybody looks for a summon that has just come.</summary>
    private const float New = 4;

    /// <summary>The share of a body behind others from which on the player has to search for it.</summary>
    public const double Much = 0.25;

    private readonly Dictionary<BaseStats, float> _summons = [];
    private (BaseStats One, BaseStats Other)[] _before = [];

    /// <param name="passed">Seconds since the last look.</param>
    /// <returns>Whether two bodies look like one.</returns>
    public bool Count(Tally tally, float passed)
    {
        stands.CountTouching(tally);
        tally.Heaps.Add(stands.MostAtOneSpot() >= 4);
        BaseStats?[] makers = [.. GreatBlows.FindWoundUp(combat).Select(static blow => blow.AbilitySource.Stats)];
        var found = stands.FindPairsInOne().ToArray();
        var pairs = found.Intersect(_before).ToArray(); // whoever walks past is gone by the next look
        _before = found;
        tally.TwoInOne.Add(pairs.Length > 0);
        foreach (var maker in makers.OfType<BaseStats>().Distinct()) tally.MakersCrowded.Add(stands.IsCrowded(maker));
        if (makers.Length > 0) tally.TwoInOneInDanger.Add(pairs.Any(pair => IsWatched(pair.One) || IsWatched(pair.Other)));
        CountRings(tally);
        tally.FacesBehind.Add(stands.IsFaceBehind());
        tally.ThreeInOne.Add(stands.AreThreeJoined());
        foreach (var (who, behind) in stands.SharesBehind())
        {
            tally.Behind.Add(behind);
            tally.Hidden.Add(behind > Much);
            if (makers.Contains(who) || GreatBlows.FindOpening(who) != null) tally.AskingHidden.Add(behind > Much);
            if (who.NeedsHelp && who.Object.Get<Character>() != null) tally.HelplessHidden.Add(behind > Much);
            if (who.Object.Get<SummonedEntity>() is not { IsOfSquad: true }) continue;
            float age = _summons[who] = _summons.GetValueOrDefault(who) + passed;
            if (age <= New) tally.SummonsHidden.Add(behind > Much);
        }
        return pairs.Length > 0;

        bool IsWatched(BaseStats who) => makers.Contains(who) || GreatBlows.IsThreatened(who, combat);
    }

    /// <summary>Whether two rings of different foes lie on each other. Those that cover the whole floor can't help it.</summary>
    private void CountRings(Tally tally)
    {
        var rings = GreatBlows.FindWoundUp(combat).Where(static blow => blow.ShapeSecondarySize is > 0 and < GroundSign.Widest)
            .SelectMany(static blow => blow.Rings
                .Select(ring => (blow.AbilitySource.Stats, ring.Transform.Position, Radius: blow.ShapeSecondarySize))).ToArray();
        if (rings.Select(static ring => ring.Stats).Distinct().Count() < 2) return;
        tally.RingsOnRings.Add(rings.Any(one => rings.Any(other =>
            other.Stats != one.Stats && Vector3.Distance(one.Position, other.Position) < one.Radius + other.Radius)));
    }
}
