using Engine.Ui;
using Talvik.Roster;
using Talvik.Squad;

namespace Talvik.Summons;

/// <summary>The screen on which the player chooses the summon to take along.</summary>
public sealed class SummonSelectionScreenModel
{
    public required SquadRatingModel SquadRating;

    /// <summary>The summon that is chosen so far, if any.</summary>
    public Sprite? EquippedSummonIcon;
    public required ElementIconModel EquippedSummonElement;
    public int EquippedSummonLevel;

    /// <summary>Unlocked summons first, each group by name.</summary>
    public required List<SummonSelectionButtonModel> SummmonButtons;

    /// <summary>Leaves the screen and keeps the choice.</summary>
    public Action? OnBackClicked;
}
