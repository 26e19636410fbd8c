namespace Talvik.Squad;

/// <summary>The screen on which the player chooses whom to take along.</summary>
public sealed class EditSquadScreenModel
{
    public required SquadRatingModel SquadRating;

    /// <summary>One panel for each squad slot, the empty ones at the end.</summary>
    public required List<SquadMemberPanelModel> ActiveSquadPanels;

    /// <summary>One panel for each hero that can be chosen.</summary>
    public required List<SquadMemberSelectionPanelModel> SquadPanels;
    public Action? OnConfirmClicked;
    public Action? OnBackClicked;
}
