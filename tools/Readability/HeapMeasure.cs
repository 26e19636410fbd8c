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

    /// <param name="passed">Seconds since the last look.</param>
    public void Count(Tally tally, float passed)
    {
        stands.CountTouching(tally);
        BaseStats?[] makers = [.. GreatBlows.FindWoundUp(combat).Select(static blow => blow.AbilitySource.Stats)];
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
    }
}
