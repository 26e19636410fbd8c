namespace Talvik.SkillTree;

/// <summary>All levels of one skill, in a row.</summary>
public sealed class SkillTreeBranchModel
{
    public List<SkillTreeNodeModel> Nodes = [];
}
