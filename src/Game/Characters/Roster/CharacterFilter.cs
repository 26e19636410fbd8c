using Talvik.Abilities;

namespace Talvik.Roster;

/// <summary>Which heroes and summons a list shows: those of a role, of a clique, or all.</summary>
public record struct CharacterFilter
{
    public CharacterRole? Role;
    public ElementalType? Element;

    public readonly bool IsCharacterValid(CharacterConfig config) =>
        (Role == null || Role == config.Role) && (Element == null || Element == config.StatsConfig?.Type);

    /// <summary>Summons have no role.</summary>
    public readonly bool IsSummonValid(SummonAbility ability) =>
        Role == null && (Element == null || Element == ability.SummonModule?.DamageType);
}
