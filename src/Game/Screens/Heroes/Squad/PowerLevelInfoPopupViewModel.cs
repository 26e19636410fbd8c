/*
 * Fills the power poster with the squad's rating and a sentence that compares the squad's power
 * with the recommended level, each time SquadService publishes a model.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The poster that explains power.</summary>
public sealed class PowerLevelInfoPopupViewModel : Popup
{
    [Authored(Required = true)] private SquadRatingViewModel _squadRating = null!;

    /// <summary>How far foes keep up with the squad.</summary>
    [Authored(Required = true)] private Label _lead = null!;

    [Inject] private readonly SquadService _squadService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_squadService.ObservePowerLevelInfoModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        base.OnModelChanged();
        // The base popup's model can be something else or null, and then the rating and the
        // sentence stay as they were.
        if (Model is not PowerLevelInfoPopupModel info) return;
        _squadRating.Model = info.Rating;
        int limit = info.Rating.RecommendedPowerLevel;
        // Power equal to the limit still gets the second sentence: with a limit of 40, only 41 and
        // more gets the first.
        _lead.Text = info.Rating.PowerLevel > limit ? $"No room on the main path goes beyond {limit} at this realm level."
            : $"Foes here stop at {limit}. You don't.";
    }
}
