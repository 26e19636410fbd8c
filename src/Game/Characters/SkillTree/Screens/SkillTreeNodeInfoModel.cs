using Talvik.Abilities;

namespace Talvik.SkillTree;

/// <summary>The note that explains a skill, in the words of its ability, or else of its modifiers. It bears the first one's name.</summary>
public class SkillTreeNodeInfoModel
{
    public SkillTreeNodeModel NodeModel;
    public string NodeName = "";
    public string NodeType = "";
    public string NodeDescription = "";
    public string NodeNextLevelDescription = "";
    public string Promise = "";
    public Action? CloseButtonPressed;

    public SkillTreeNodeInfoModel(SkillTreeNodeModel nodeModel, Ability? ability, AbilityModifier[] modifiers)
    {
        NodeModel = nodeModel;
        if (ability != null)
        {
            (NodeName, NodeType) = (ability.Name, ability.Type.Word());
            (NodeDescription, NodeNextLevelDescription) = (ability.Description, ability.NextLevelDescription);
        }
        else if (modifiers is [var modifier, ..])
        {
            (NodeName, NodeType) = (modifier.Name, "Great trick: extra");
            NodeDescription = string.Join(' ', modifiers.Select(static one => AbilityNumbers.FillIn(one.Description, one.Module)));
            NodeNextLevelDescription = modifier.NextLevelDescription;
        }
    }
}
