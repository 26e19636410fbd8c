/*
 * Turns changes of a character into progression events. The two public methods settle the action
 * and the skill, and whether there is anything to tell; Send then adds the character's values from
 * the config and state passed to it.
 */
using Talvik.Analytics;
using Talvik.Roster;
using Talvik.SkillTree;
using static Talvik.Analytics.AnalyticsConstants;

namespace Talvik.Reports;

/// <summary>Tells how heroes get on.</summary>
public sealed class CharacterReports(AnalyticsSender sender)
{
    public void Upgraded(CharacterConfig character, CharacterState state, CharacterStateChangeType change)
    {
        // A change without a name here gives null and is not reported, so a new type stays silent
        // until it is added.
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
        // The node's own ability goes first, then the one that its first modifier changes. If
        // neither gives a name, nothing is sent.
        string? skill = node.Ability?.Name ?? node.AbilityModifiers.FirstOrDefault()?.NameOfModifiedAbility;
        if (skill != null) Send("skill_upgraded", character, state, skill);
    }

    private void Send(string action, CharacterConfig character, CharacterState state, string skill) =>
        sender.Send(CharacterProgressionEvent, new()
        {
            [CharacterActionKey] = action,
            [CharacterIdKey] = character.Id,
            [CharacterNameKey] = character.Name,
            [CharacterLevelKey] = state.Level,
            [CharacterRankKey] = state.Rank,
            [CharacterClassKey] = SnakeCase.Of(character.Role.ToString()),
            [CharacterRarityKey] = SnakeCase.Of(character.Rarity?.Name ?? ""),
            [CharacterTypeKey] = SnakeCase.Of(character.StatsConfig?.Type?.Name ?? ""),
            [CharacterPowerLevelKey] = character.GetPowerLevel(state),
            [CharacterSkillKey] = skill,
        });
}
