namespace Talvik.SkillTree;

/// <summary>The note that explains a skill as it is now, and sells its next level.</summary>
public sealed class SkillTreeNodePurchaseModel(SkillTreeNodeModel nodeModel, SkillTreeNode node)
    : SkillTreeNodeInfoModel(nodeModel, node.Ability, node.AbilityModifiers)
{
    /// <summary>Skill points that the next level costs.</summary>
    public int NodeCost;

    /// <summary>Points that must have gone into the tree before the next level.</summary>
    public int SkillPointsRequired;

    /// <summary>There is a next level, and fewer points than that have gone into the tree.</summary>
    public bool NeedsMoreInvested;

    /// <summary>There is a next level, and fewer points are left than it costs.</summary>
    public bool IsTooDear;

    /// <summary>The hero has another rank to reach, which brings points.</summary>
    public bool CanEarnMore;

    /// <summary>The next level can be bought now.</summary>
    public bool PurchaseEnabled;

    /// <summary>Buys the next level, and closes the note after so many seconds.</summary>
    public Action<float>? ConfirmButtonPressed;
}
