namespace Talvik.SkillTree;

/// <summary>What a hero has learnt.</summary>
public sealed class SkillTreeState(SkillTreeDefinition definition)
{
    public SkillTreeBranchState BaseSkill { get; } = new(definition.BaseSkill);
    public List<SkillTreeBranchState> Branches { get; } = definition.Branches.ConvertAll(static branch => new SkillTreeBranchState(branch));
    public SkillTreeBranchState SuperchargeModifier { get; } = new(definition.SuperchargeModifier);
    public int SkillPointsSpent { get; set; }

    /// <summary>Passive skills first, as a fighter gets them.</summary>
    public IEnumerable<SkillTreeBranchState> All => [.. Branches, BaseSkill, SuperchargeModifier];
}

/// <summary>How far a hero has come with one skill.</summary>
public sealed class SkillTreeBranchState(SkillTreeBranch? branch)
{
    public List<SkillTreeNodeState> Nodes { get; } = branch?.SkillTreeNodes.ConvertAll(static node => new SkillTreeNodeState(node)) ?? [];

    /// <summary>The level that counts; none before the first is learnt.</summary>
    public SkillTreeNode? Current => Nodes.FindLast(static node => node.Unlocked)?.Node;
}

public sealed class SkillTreeNodeState(SkillTreeNode node)
{
    public SkillTreeNode Node => node;
    public bool Unlocked { get; set; }
}
