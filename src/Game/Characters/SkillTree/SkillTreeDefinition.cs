using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;

namespace Talvik.SkillTree;

/// <summary>All that a hero can learn.</summary>
public sealed class SkillTreeDefinition : Asset
{
    /// <summary>The levels of the supercharge.</summary>
    public SkillTreeBranch BaseSkill = new();

    /// <summary>Passive skills.</summary>
    public List<SkillTreeBranch> Branches = [];

    /// <summary>Skills that add effects to the supercharge.</summary>
    public SkillTreeBranch SuperchargeModifier = new();
}

/// <summary>One skill, level by level.</summary>
public sealed class SkillTreeBranch
{
    public List<SkillTreeNode> SkillTreeNodes = [];
}

/// <summary>One level of a skill. It replaces those before it.</summary>
public sealed class SkillTreeNode
{
    public Ability? Ability;
    public AbilityModifier[] AbilityModifiers = [];

    /// <summary>What it changes in a fight, in few words: "shields for everybody".</summary>
    public string Promise = "";

    /// <summary>The skill's icons when it is learnt, and before.</summary>
    public Sprite? ActiveIcon;
    public Sprite? InactiveIcon;
    public Colour ActiveColor = Colour.Black;
    public Colour InactiveColor = new(0.5f, 0.5f, 0.5f);

    /// <summary>Price in skill points.</summary>
    public int Cost;

    /// <summary>Points that must have gone into this tree before.</summary>
    public int SpentSkillPointsRequired;
}
