using Engine.Ui;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Squad;

/// <summary>A hero among those who can be chosen.</summary>
public sealed class SquadMemberSelectionPanelModel
{
    public bool Selected;
    public CharacterPanelModel Character = new();

    /// <summary>Above 1 the hero's clique is strong against the realm's foes, below 1 weak.</summary>
    public float TypeDamageModifier = 1;

    /// <summary>The foes against whom it is weak.</summary>
    public ElementalType? Trouble;
    public int Tokens;

    /// <summary>How many items the player owns that stand in for missing tokens.</summary>
    public int TokenAlternatives;

    /// <summary>Tokens needed for the next rank; none when there is no further rank.</summary>
    public int? NextRankCost;
    public bool CanRankUp;
    public bool CanLevelUp;

    /// <summary>Badge for skill points that are not spent yet.</summary>
    public CtaModel Cta = new();
    public Action? OnClicked;
    public Action? OnViewClicked;

    /// <summary>Tells at the card where the hero may be, who is not found yet.</summary>
    public Action<UiRect>? OnUnknownClicked;

    public SquadMemberSelectionPanelModel()
    {
    }

    public SquadMemberSelectionPanelModel(CharacterConfig character, CharacterState state, int tokenAlternatives,
        FoeCliques foes, bool canRankUp, bool canLevelUp, int skillPointsAvailable)
    {
        Character = new CharacterPanelModel(character, state, canRankUp);
        TypeDamageModifier = foes.ModifierOf(character.StatsConfig?.Type);
        Trouble = foes.TroubleOf(character.StatsConfig?.Type);
        Tokens = state.Tokens;
        TokenAlternatives = tokenAlternatives;
        NextRankCost = character.GetNextRankCost(state);
        CanRankUp = canRankUp;
        CanLevelUp = canLevelUp;
        Cta = new CtaModel(skillPointsAvailable);
    }

    /// <summary>A card for somebody who is yet to be discovered.</summary>
    public static SquadMemberSelectionPanelModel GetFakeSquadMemberSelectionPanel(int index, Sprite? icon) =>
        new() { Character = CharacterPanelModel.GetFakeCharacterPanel(index, icon), NextRankCost = 10 };
}
