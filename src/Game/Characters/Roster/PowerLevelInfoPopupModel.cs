using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Roster;

/// <summary>Explains what power is, with the numbers of the player's own squad.</summary>
public sealed class PowerLevelInfoPopupModel : PopupModel
{
    public required SquadRatingModel Rating;
}
