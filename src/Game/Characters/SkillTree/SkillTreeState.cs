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

    public SkillTreeBranchState? BranchOf(SkillTreeNodeState node) => All.FirstOrDefault(branch => branch.Nodes.Contains(node));
}

/// <summary>How far a hero has come with one skill.</summary>
public sealed class SkillTreeBranchState(SkillTreeBranch? branch)
{
    public List<SkillTreeNodeState> Nodes { get; } = branch?.SkillTreeNodes.ConvertAll(static node => new SkillTreeNodeState(node)) ?? [];

    /// <summary>The level that counts; none before the first is learnt.</summary>
    public SkillTreeNode? Current => Nodes.FindLast(static node => node.Unlocked)?.Node;

    /// <summary>The level that stands for the skill on screens: the last one learnt, or else the first.</summary>
    public SkillTreeNodeState? Shown => Nodes.FindLast(static node => node.Unlocked) ?? Nodes.FirstOrDefault();
}

public sealed class SkillTreeNodeState(SkillTreeNode node)
{
    public SkillTreeNode Node => node;
    public bool Unlocked { get; set; }
}
