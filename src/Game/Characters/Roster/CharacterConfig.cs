using Engine.Content;
using Talvik.Barks;
using Talvik.Dialogue;
using Talvik.Entities;
using Talvik.Presentation.Entities;
using Talvik.SkillTree;
using Talvik.Worlds;

namespace Talvik.Roster;

/// <summary>A hero whom the player can win and lead.</summary>
public sealed class CharacterConfig : EntityConfig
{
    public Rarity? Rarity;
    public CharacterRole Role;
    public string Description = "";

    /// <summary>What is said when the hero joins.</summary>
    public string Intro = "";

    /// <summary>What the hero and those at home say to each other at that moment.</summary>
    public DialogueGraph? Hello;

    /// <summary>What players may guess from the outline of a hero who is not found yet. Stands where the name will.</summary>
    public string Guess = CharacterService.UnknownName;

    /// <summary>Where to look for the tokens of a hero who is not found yet.</summary>
    public string Whereabouts = "";

    /// <summary>The realm of which that speaks.</summary>
    public WorldDefinition? LastSeenIn;

    /// <summary>What the hero says on a new level. The lines take turns.</summary>
    public string GrowthRemark = "";
    public SkillTreeDefinition? SkillTree;
    public List<BarkDefinition> CharacterBarks = [];
    [Authored] private EntityDeathEffectConfig _deathEffectConfig = EntityDeathEffectConfig.Default;
    [Authored] private EntityHitEffectConfig _hitEffectConfig = EntityHitEffectConfig.Default;

    public override EntityDeathEffectConfig DeathConfig => _deathEffectConfig;
    public override EntityHitEffectConfig HitConfig => _hitEffectConfig;
    public override bool IsCharacter => true;

    public int GetPowerLevel(CharacterState state) => StatsConfig?.GetPowerLevel(state.Rank, state.Level) ?? 0;

    /// <returns>How many tokens the next rank costs, or coming home. None at the last rank.</returns>
    public int? GetNextRankCost(CharacterState state) =>
        StatsConfig?.RankConfig?.GetRank(state.Unlocked ? state.Rank + 1 : state.Rank)?.TokenCost;
}

public enum CharacterRole
{
    Tank = 0,
    Healer = 1,
    DPS = 2,
}
