namespace Talvik.Squad;

/// <summary>The screen on which the player chooses whom to take along.</summary>
public sealed class EditSquadScreenModel
{
    public required SquadRatingModel SquadRating;

    /// <summary>One for each place, empty ones at the end.</summary>
    public required List<SquadMemberPanelModel> ActiveSquadPanels;

    /// <summary>Everybody who can be chosen.</summary>
    public required List<SquadMemberSelectionPanelModel> SquadPanels;
    public Action? OnConfirmClicked;
    public Action? OnBackClicked;
}
