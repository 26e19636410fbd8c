using Talvik.Analytics;
using Talvik.Roster;
using Talvik.SkillTree;

namespace Talvik.Reports;

/// <summary>Tells how heroes get on.</summary>
public sealed class CharacterReports(AnalyticsSender sender)
{
    public void Upgraded(CharacterConfig character, CharacterState state, CharacterStateChangeType change)
    {
        string? action = change switch
        {
            CharacterStateChangeType.Unlock => "unlock",
            CharacterStateChangeType.LevelUp => "upgrade_level",
            CharacterStateChangeType.RankUp => "rank_up",
            _ => null,
        };
        if (action != null) Send(action, character, state, "");
    }

    public void SkillLearnt(CharacterConfig character, CharacterState state, SkillTreeNode node)
    {
        string? skill = node.Ability?.Name ?? node.AbilityModifiers.FirstOrDefault()?.NameOfModifiedAbility;
        if (skill != null) Send("skill_upgraded", character, state, skill);
    }

    private void Send(string action, CharacterConfig character, CharacterState state, string skill) => sender.Send("character_progression", new()
    {
        ["character_action"] = action,
        ["character_id"] = character.Id,
        ["character_name"] = character.Name,
        ["character_level"] = state.Level,
        ["character_rank"] = state.Rank,
        ["character_class"] = SnakeCase.Of(character.Role.ToString()),
        ["character_rarity"] = SnakeCase.Of(character.Rarity?.Name ?? ""),
        ["character_type"] = SnakeCase.Of(character.StatsConfig?.Type?.Name ?? ""),
        ["character_power_level"] = character.StatsConfig?.GetPowerLevel(state.Rank, state.Level) ?? 0,
        ["character_skill"] = skill,
    });
}
