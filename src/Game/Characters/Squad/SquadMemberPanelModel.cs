using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Squad;

/// <summary>A slot of the squad, filled or empty.</summary>
public sealed class SquadMemberPanelModel
{
    public bool IsEmpty = true;
    public CharacterPanelMiniModel CharacterMiniModel = new();

    /// <summary>Above 1 the hero's clique is strong against the realm's foes, below 1 weak.</summary>
    public float TypeDamageModifier = 1;

    /// <summary>The foes against whom it is weak.</summary>
    public ElementalType? Trouble;
    public bool CanUpgrade;

    /// <summary>Counts skill points that can be spent: they cost nothing, and nobody should fight without.</summary>
    public CtaModel SkillCta = new(visible: false);

    /// <summary>Somebody who was found is not in the squad. Only then an empty slot can ask for them.</summary>
    public bool HasChoice;
    public bool ShowViewButton;
    public Action? OnClicked;
    public Action? OnViewClicked;
    public Action? OnUpgradeClicked;

    public SquadMemberPanelModel()
    {
    }

    public SquadMemberPanelModel(CharacterConfig character, CharacterState state, FoeCliques foes,
        bool canUpgrade, int skillPointsAvailable)
    {
        IsEmpty = false;
        CharacterMiniModel = new CharacterPanelMiniModel(character, state);
        TypeDamageModifier = foes.ModifierOf(character.StatsConfig?.Type);
        Trouble = foes.TroubleOf(character.StatsConfig?.Type);
        CanUpgrade = canUpgrade;
        SkillCta = new CtaModel(skillPointsAvailable);
    }
}
