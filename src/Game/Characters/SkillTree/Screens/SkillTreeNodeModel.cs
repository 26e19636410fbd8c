using Engine.Ui;
using Engine.Values;

namespace Talvik.SkillTree;

/// <summary>The round sign of one skill. A level that has no icons of its own shows that of its ability.</summary>
public sealed class SkillTreeNodeModel(SkillTreeNodeState state, SkillTreeBranchState branch, int spentSkillPoints)
{
    public string Name = state.Node.Ability?.Name ?? "";
    public Sprite? InactiveIcon = state.Node.InactiveIcon ?? state.Node.Ability?.Icon;
    public Sprite? ActiveIcon = state.Node.ActiveIcon ?? state.Node.Ability?.Icon;

    /// <summary>It is learnt, or enough points have gone into the tree to learn it.</summary>
    public bool IsUnlocked = state.Unlocked || spentSkillPoints >= state.Node.SpentSkillPointsRequired;

    /// <summary>How many of the skill's levels are learnt.</summary>
    public int Level = branch.Nodes.FindLastIndex(static node => node.Unlocked) + 1;
    public int MaxLevel = branch.Nodes.Count;

    /// <summary>Of the next level, in skill points. None if all are learnt.</summary>
    public int? Price = branch.Nodes.Find(static node => !node.Unlocked)?.Node.Cost;
    public Colour InactiveColor = state.Node.InactiveColor;
    public Colour ActiveColor = state.Node.ActiveColor;

    /// <summary>Tells the signs of one skill from those of others.</summary>
    public SkillTreeBranchState Skill = branch;

    /// <summary>A sign for each level; only on the tree itself.</summary>
    public SkillTreeBranchModel? Levels;

    /// <summary>None where the sign is only shown.</summary>
    public Action? ButtonClicked;
}
