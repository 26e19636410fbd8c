using System.Text.Json.Serialization;

namespace Talvik.SkillTree;

public sealed class SkillTreeSaveData
{
    public List<SkillTreeStateSaveData>? SkillTreeStates;
}

public sealed class SkillTreeStateSaveData
{
    public SkillTreeBranchSaveData? BaseSkill;
    public List<SkillTreeBranchSaveData>? Branches;
    [JsonPropertyName("superchargeModifiers")] public SkillTreeBranchSaveData? SuperchargeModifier;

    /// <summary>Holds the points spent, against its name.</summary>
    public int RemainingSkillPoints;

    /// <summary>The character that owns the tree.</summary>
    public string? ConfigId;
}

public sealed class SkillTreeBranchSaveData
{
    /// <summary>Whether each node is unlocked, in the order of the branch.</summary>
    [JsonPropertyName("unlockedAbilities")] public List<bool>? Nodes;
}
