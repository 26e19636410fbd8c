using Engine.Content;
using Talvik.Entities;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Parties;

/// <summary>Who stands in front and who behind when a squad sets out.</summary>
public sealed class FormationPriorityConfig : Asset
{
    /// <summary>The tiers from front to back. Heroes that fit none come last.</summary>
    [Authored] private List<SortTier> _sortTiers = [];

    /// <summary>Within a tier the strongest go first, then those who have most of its stat.</summary>
    public List<(CharacterConfig Character, CharacterState State)> SortSquad(List<(CharacterConfig Character, CharacterState State)> squad) => [.. squad
        .Select(member => (Member: member, Tier: _sortTiers.FindIndex(tier => tier.Fits(member.Character))))
        .OrderBy(static entry => entry.Tier < 0 ? int.MaxValue : entry.Tier)
        .ThenByDescending(static entry => entry.Member.Character.StatsConfig?.GetPowerLevel(entry.Member.State.Rank, entry.Member.State.Level) ?? 0)
        .ThenByDescending(entry => entry.Tier < 0 ? 0 : entry.Member.Character.StatsConfig?.GetStatValue(_sortTiers[entry.Tier].SortStat, entry.Member.State.Rank, entry.Member.State.Level) ?? 0)
        .ThenBy(static entry => entry.Member.Character.Name, StringComparer.CurrentCulture)
        .Select(static entry => entry.Member)];
}

public sealed class SortTier
{
    /// <summary>A hero needs all of these tags. With an empty list every hero fits.</summary>
    public EntityTag[] RequiredTags = [];
    public Stat SortStat;

    public bool Fits(CharacterConfig character) => Array.TrueForAll(RequiredTags, tag => Array.IndexOf(character.EntityTags, tag) >= 0);
}
