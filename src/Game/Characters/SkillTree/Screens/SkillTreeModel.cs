namespace Talvik.SkillTree;

/// <summary>The skills of one hero, a sign for each.</summary>
public sealed class SkillTreeModel
{
    public SkillTreeNodeModel? SuperchargeAbility;
    public required List<SkillTreeNodeModel> PassiveBranches;
    public SkillTreeNodeModel? SuperchargeModifier;
    public int AvailablePoints;
    public int InvestedPoints;

    /// <summary>Opens the popup that asks first.</summary>
    public Action? ResetSkillTree;
    public Action? CloseScreen;

    /// <summary>Closes the note about one skill.</summary>
    public Action? CloseNote;
}
