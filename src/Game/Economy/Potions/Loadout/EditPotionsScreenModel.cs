using Talvik.Squad;

namespace Talvik.Potions;

/// <summary>The kit bag, and the potions that could go into it.</summary>
public sealed class EditPotionsScreenModel
{
    public SquadRatingModel? SquadRating;
    public List<PotionPanelModel> ActivePotionPanels = [];
    public List<PotionSelectionPanelModel> PotionSelectionPanels = [];
    public Action? OnConfirmClicked;
    public Action? OnBackClicked;
}
