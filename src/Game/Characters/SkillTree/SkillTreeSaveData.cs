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

    /// <summary>Despite its name, the number of points spent.</summary>
    public int RemainingSkillPoints;

    /// <summary>The character that owns the tree.</summary>
    public string? ConfigId;
}

public sealed class SkillTreeBranchSaveData
{
    /// <summary>Whether each node is unlocked, in the order of the branch.</summary>
    [JsonPropertyName("unlockedAbilities")] public List<bool>? Nodes;
}
