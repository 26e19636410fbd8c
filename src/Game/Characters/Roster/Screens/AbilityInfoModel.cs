using Engine.Ui;
using Talvik.Abilities;
using Talvik.SkillTree;

namespace Talvik.Roster;

/// <summary>An ability's card on the hero page.</summary>
public sealed class AbilityInfoModel(Ability? ability, AbilityEffectModel? effect)
{
    public Sprite? Icon = ability?.Icon;
    public AbilityType AbilityType = ability?.Type ?? AbilityType.BasicAttack;
    public string Name = ability?.Name ?? "No ability";
    public string Description = ability?.Description ?? "";
    public AbilityEffectModel? AbilityEffectModel = ability == null ? null : effect;

    /// <summary>It pays for great blows that are stopped early, and players hear in a lesson what the time of that changes.</summary>
    public bool IsForEarlyStops = ability is PassiveAbility { PassiveTriggerModule: AbilityPassiveWellPlayedTriggerModule { IsForDaring: false } };

    /// <summary>How far the supercharge and its modifier are learnt. Only a supercharge's card has these.</summary>
    public SkillTreeNodeModel? SuperchargeAbility, SuperchargeAbilityModifier;
    public int SkillPointsToSpend;
    public Action? OnSkillTreeButton;
}
