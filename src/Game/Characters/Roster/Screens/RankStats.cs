using Talvik.Stats;

namespace Talvik.Roster;

/// <summary>A hero at one rank and level, as the screens compare them.</summary>
public sealed class RankStats(CharacterConfig character, CharacterState state, bool canRankUp)
{
    public CharacterPanelModel Character = new(character, state, canRankUp);
    public int PowerLevel = character.GetPowerLevel(state);

    public int SkillPoints = character.StatsConfig?.RankConfig?.GetSkillPoints(state.Rank) ?? 0;

    public Dictionary<Stat, float> Stats =
        Enum.GetValues<Stat>().ToDictionary(stat => stat, stat => character.StatsConfig?.GetStatValue(stat, state.Rank, state.Level) ?? 0);

    /// <summary>The highest level that the rank allows and the level table has, counted from 0. Older saves may hold more.</summary>
    public int LevelCap = Math.Max(state.Level, Math.Min(
        character.StatsConfig?.RankConfig?.GetRank(state.Rank)?.LevelCap ?? 0, character.StatsConfig?.LevelConfig?.GetMaxLevel() ?? 0));
}
