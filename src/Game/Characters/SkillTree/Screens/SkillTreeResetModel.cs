using Engine.Ui;

namespace Talvik.SkillTree;

/// <summary>The question whether a hero is to forget all skills, for a price.</summary>
public sealed class SkillTreeResetModel
{
    public Sprite? CostIcon;
    public int CostAmount;
    public bool CanAfford;

    /// <summary>Pays and resets.</summary>
    public Action? UpgradeButtonPressed;
    public Action? CloseButtonPressed;
}
