using Engine.Content;
using Talvik.Entities;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Parties;

/// <summary>
/// In which order a squad's heroes are shown, on pages and on the cards of a fight. Where they stand there is up to the party's ranks.
/// </summary>
public sealed class FormationPriorityConfig : Asset
{
    /// <summary>
    /// The tiers from the first to the last. Heroes that fit none come last. Without any everybody keeps their place, and so their key.
    /// </summary>
    [Authored] private List<SortTier> _sortTiers = [];

    /// <summary>Within a tier the strongest go first, then those who have most of its stat.</summary>
    public List<(CharacterConfig Character, CharacterState State)> SortSquad(
        List<(CharacterConfig Character, CharacterState State)> squad) =>
        _sortTiers.Count == 0 ? squad : [.. squad.OrderBy(SortKey).ThenBy(static member => member.Character.Name, StringComparer.CurrentCulture)];

    /// <summary>Power and stat are negated, so that the highest come first.</summary>
    private (int Tier, int Power, float Stat) SortKey((CharacterConfig Character, CharacterState State) member)
    {
        var (stats, state) = (member.Character.StatsConfig, member.State);
        int power = member.Character.GetPowerLevel(state);
        int tier = _sortTiers.FindIndex(candidate => candidate.Fits(member.Character));
        if (tier < 0) return (int.MaxValue, -power, 0);
        return (tier, -power, -stats?.GetStatValue(_sortTiers[tier].SortStat, state.Rank, state.Level) ?? 0);
    }
}

public sealed class SortTier
{
    /// <summary>A hero needs all of these tags. With an empty list every hero fits.</summary>
    public EntityTag[] RequiredTags = [];
    public Stat SortStat;

    public bool Fits(CharacterConfig character) => Array.TrueForAll(RequiredTags, tag => Array.IndexOf(character.EntityTags, tag) >= 0);
}
